// What is seen on a card: a picture, or something that moves. What is shown already isn't made anew.
#pragma once

#include <string>

#include "ui/model/ui_spine_widget.h"

struct CardPicture {
  std::string Picture{};
  std::string Model{};  // its layout; in place of the picture
  float Scale = 1;
  Vec2 At{};

  // `model` keeps what moves, from one call to the next.
  void Show(UIWindowBase& owner, Handle<Image> still, Handle<Node> place, Handle<UISpineWidget>& model) const;
};
