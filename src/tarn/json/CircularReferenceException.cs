using System;

namespace Tarn.Json;

/// <summary>An object or array that holds itself has no JSON text.</summary>
public sealed class CircularReferenceException : Exception;
