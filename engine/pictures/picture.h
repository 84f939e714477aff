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
  Atlas::Spot Spot;     // has no page when the picture is missing
  Vec2 Size;            // as drawn, in units of the screen's design
  bool IsFile = false;  // a file: ask Pictures::ForHeight before its spot is used
  // The edges that keep their width when the picture is stretched. All 0: the whole picture is stretched.
  Margins Edges;
  Margins Outside;                // what is drawn around the place that the picture fills, such as a shadow
  bool Mirrored = false;          // the spot has only the left half
  bool Hollow = false;            // nothing is drawn within the edges
  const Picture* Icon = nullptr;  // drawn in the middle, never stretched

  // Drawn below the rest: the body of a box, in two colours from top to bottom.
  struct TwoColored {
    const Picture* Shape = nullptr;  // its shape, in white
    Margins Inset;
    Color Top, Bottom;
  };
  TwoColored Below;
  Color Body{0, 0, 0, 0};  // the colour of a box at its middle height; clear: unknown

  // A drawing that covers the whole body without being stretched. The body's colours shine through it.
  const Picture* Scene = nullptr;

  // The colour of letters that stand on this picture; clear: they keep their own.
  Color Letters{0, 0, 0, 0};
  Color LetterLine{0, 0, 0, 0};  // the outline of such letters
  float Lip = 0;                 // the height of the lip at its lower edge: texts stand above that

  bool IsMissing() const { return !Spot.Page && !IsFile; }
};

class Pictures {
 public:
  // The result stays valid until the process ends. Any name gets a picture: a missing one is also listed as
  // missing content.
  static const Picture& Find(std::string_view name);
  static bool Exists(std::string_view name);
  // Whether a missing picture is drawn as a coloured box with its name, for those who make pictures. Players see
  // nothing there.
  static inline bool NamesMissing = true;
  // What to draw at this height: the picture itself, or its file in content/large if it is much enlarged.
  static const Picture& ForHeight(const Picture& picture, float pixels);
  // Call it once a frame: whole screens and large files that aren't drawn any more leave the memory for others.
  static void NextFrame();
  // Makes a picture of a file of the player or from the network. Raises a GameError when the bytes are no picture.
  static Ref<Picture> Read(std::string_view name, std::string_view pngBytes);
};
