// A web page in a part of a window.
#pragma once

#include <string>

class Text;

// Fills the text's rectangle until another page does, or until VqWebView::CloseWebView where the device shows
// pages itself. Elsewhere the player reads the page's text, can follow its links in a browser, and try again when
// it doesn't come.
void ShowWebPage(Text& area, const std::string& url);
