// A web page over a part of a window.
#pragma once

#include <string>

class Text;

// Lies over the text's rectangle until VqWebView::CloseWebView. Where the device can't show pages inside the game,
// the text becomes a link to the browser.
void ShowWebPage(Text& area, const std::string& url);
