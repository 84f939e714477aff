// Pictures by name: the files of content/art, and the boxes, stretched pictures and second names of
// content/art/pictures.txt. Layouts name them: img=gold, img=btn_green.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/ref.h"
#include "engine/pixels/atlas.h"

// What keeps its width at the edges when a picture is stretched; all 0: everything is stretched.
struct Margins {
  float Left = 0;
  float Top = 0;
  float Right = 0;
  float Bottom = 0;
  friend bool operator==(const Margins&, const Margins&) = default;
};

struct Picture : RefCounted {
  std::string Name;
  Atlas::Spot Spot;  // no page when it is missing: then a coloured box with the name is drawn
  Vec2 Size;         // as drawn, in units of the screen's design
  Margins Edges;
  const Picture* Icon = nullptr;  // stands in the middle, never stretched
};

class Pictures {
 public:
  // Stays valid until the process ends. Any name gets a picture: what is missing gets a placeholder and a line in
  // the list of missing content.
  static const Picture& Find(std::string_view name);
  static bool Exists(std::string_view name);
  // From a file of the player or from the network. Raises a GameError when the bytes are no picture.
  static Ref<Picture> Read(std::string_view name, std::string_view pngBytes);
};
