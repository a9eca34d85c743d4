/*
 * Hands an endpoint the parts of one request, checked as they are read; the body is parsed on
 * first use and then kept.
 */
using System;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace GameServer;

/// <summary>What an endpoint may know of a request.</summary>
internal sealed class Request(HttpContext http, string text)
{
    private readonly Lazy<JsonInput> _body = new(() => JsonInput.Parse(text));

    public JsonInput Body => _body.Value;

    /// <summary>What shall be stored.</summary>
    public JsonInput Fields => Body.Part("fields");

    public JsonInput Expenses => Body.Part("expenses");

    public JsonInput Incomes => Body.Part("incomes");

    /// <summary>
    /// Empty when the header is missing.
    /// </summary>
    public string Token => http.Request.Headers["x-Token"].ToString();

    public string Query(string name) => JsonInput.CheckText(http.Request.Query[name], name);

    /// <summary>
    /// A missing value or one like "abc" ends in 404, just as an unknown id would.
    /// </summary>
    public int Id(string name) => int.TryParse(http.GetRouteValue(name) as string, out var id)
        ? id
        : throw Refusal.Unknown($"There is no {name} of this id.");
}
