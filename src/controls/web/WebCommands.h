// Addresses that are commands to the host: a page links to them, and the browser reports them instead of going there.
//
//     <a href="http://command.zamctrl.invalid/quote?code=600000">浦发银行</a>
#pragma once

// No server will ever have these names.
constexpr char kWebCommandAddress[] = "http://command.zamctrl.invalid/";
constexpr char kWebViewAddress[] = "http://view.zamctrl.invalid/"; // for what the host shows itself
