// The page of a tab whose feature isn't in the game yet: its picture and name, nothing to tap.
#pragma once

#include "base/object.h"

namespace ResDef {
enum class FuncType : int32_t;
}
class Node;
class UIWindowBase;
struct MainPage;

Handle<MainPage> MakeNeutralPage(UIWindowBase& screen, Handle<Node> parent, ResDef::FuncType function);
