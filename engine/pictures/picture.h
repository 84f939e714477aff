// Pictures by name: the files of content/art, and the boxes, stretched pictures and second names of
// content/art/pictures.txt. Layouts name them: img=gold, img=btn_green.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/ref.h"
#include "engine/pictures/margins.h"
#include "engine/pixels/atlas.h"

struct Picture : RefCounted {
  std::string Name;
  Atlas::Spot Spot;     // no page when it is missing
  Vec2 Size;            // as drawn, in units of the screen's design
  bool IsFile = false;  // ask Pictures::ForHeight before its spot is used
  // What keeps its width at the edges when a picture is stretched; all 0: everything is stretched.
  Margins Edges;
  Margins Outside;                // what of it lies around the place where it is drawn, such as a shadow
  bool Mirrored = false;          // the spot has only the left half
  bool Hollow = false;            // there is nothing inside the edges
  const Picture* Icon = nullptr;  // stands in the middle, never stretched

  // Below the rest, in two colours from top to bottom: the body of a box.
  struct TwoColored {
    const Picture* Shape = nullptr;  // in white
    Margins Inset;
    Color Top, Bottom;
  };
  TwoColored Below;
  Color Body{0, 0, 0, 0};  // of a box, at its middle height; clear: nobody knows

  // Over the whole body, which it covers without being stretched: its colours shine through.
  const Picture* Scene = nullptr;

  // What letters look like that stand on it; clear: as they are.
  Color Letters{0, 0, 0, 0};
  Color LetterLine{0, 0, 0, 0};  // around them
  float Lip = 0;                 // at its lower edge: its middle is so much higher

  bool IsMissing() const { return !Spot.Page && !IsFile; }
};

class Pictures {
 public:
  // Stays valid until the process ends. Any name gets a picture: what is missing gets a line in the list of
  // missing content.
  static const Picture& Find(std::string_view name);
  static bool Exists(std::string_view name);
  // What is missing is drawn as a coloured box with its name, for those who make pictures. Players see nothing
  // there.
  static inline bool NamesMissing = true;
  // What to draw in its place: itself, or its file in content/large where it is shown much larger than its pixels.
  static const Picture& ForHeight(const Picture& picture, float pixels);
  // Whole screens and large files leave the memory when others come and they are no longer drawn.
  static void NextFrame();
  // From a file of the player or from the network. Raises a GameError when the bytes are no picture.
  static Ref<Picture> Read(std::string_view name, std::string_view pngBytes);
};
