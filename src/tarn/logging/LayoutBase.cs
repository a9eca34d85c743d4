/*
 * Keeps header, footer and line end for layouts that only have to write Format; an empty header or
 * footer stays empty instead of becoming a blank line.
 */
using System;

namespace Tarn.Logging;

public abstract class LayoutBase : ILayout
{
    protected readonly string _endOfLine;

    protected LayoutBase(string? header, string? footer, string? endOfLine)
    {
        _endOfLine = endOfLine ?? Environment.NewLine;
        Header = string.IsNullOrEmpty(header) ? "" : header + endOfLine;
        Footer = string.IsNullOrEmpty(footer) ? "" : footer + endOfLine;
    }

    public string Header { get; }

    public string Footer { get; }

    public abstract string Format(LogEvent evt);
}
