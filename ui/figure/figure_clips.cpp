#include "ui/figure/figure_clips.h"

#include "base/dict.h"
#include "core/resources/vq_resources.h"
#include "engine/effects/clips.h"

namespace {

constexpr std::string_view kAnyOther = "Figure";

Ref<GameObjectAsset> LoadSet(FrameSpriteType type, std::string_view name) {
  const std::string folder =
      type == FrameSpriteType::Home ? "Config/HomeSpriteConfig/" : "Config/MonsterSpriteConfig/";
  return VqResources::LoadResourceAsset<GameObjectAsset>(folder + std::string(name));
}

std::string_view WithoutNumber(std::string_view name) {
  const size_t end = name.find_last_not_of("0123456789");
  return end == name.npos ? name : name.substr(0, end + 1);
}

// The clips of a set of pictures, or the common ones. Each set is looked for once: many have no clips of their
// own.
const Clips* SetOf(FrameSpriteType type, std::string_view pictures) {
  static auto& known = *new Dict<std::string, Ref<GameObjectAsset>>;
  std::string_view name = WithoutNumber(pictures);
  if (name.ends_with('_')) name.remove_suffix(1);
  Ref<GameObjectAsset>& set = known[std::to_string(static_cast<int32_t>(type)).append(name)];
  if (!set || !set->Template) set = name.empty() ? nullptr : LoadSet(type, name);
  if (!set) set = LoadSet(type, kAnyOther);
  return set ? set->Template->Get<Clips>() : nullptr;
}

}  // namespace

void ActAsFigure(Clips& clips, std::string_view pictures, FrameSpriteType type) {
  if (const Clips* set = SetOf(type, pictures)) clips.ActAs(*set);
}

std::string_view FigureClip(const Clips& clips, std::string_view name) {
  return clips.Length(name) > 0 ? name : WithoutNumber(name);
}
