// Where windows and widgets get their nodes from.
#pragma once

#include <string_view>

class Node;

// A copy of the layout below the parent, at its own place there. Null when there is none of that name.
Node* InstantiateUI(std::string_view resPath, Node* parent);
