// How figures act, on the battlefield and in windows: each model names a set of pictures (`FrameConfigFile`), and
// figures.ui has the clips of those who don't act like all others.
#pragma once

#include <string>
#include <string_view>

class Clips;

enum class FrameSpriteType : int32_t { Monster, Home };

// Pictures of one kind act alike: "corn_2" as "corn".
void ActAsFigure(Clips& clips, std::string_view pictures, FrameSpriteType type = FrameSpriteType::Monster);

// What the figure does for that name: "skill" for "skill2", when it has no second one.
std::string_view FigureClip(const Clips& clips, std::string_view name);
