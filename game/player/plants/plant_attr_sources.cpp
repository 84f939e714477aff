/*
 * Keeps one callback for each source and kind, where adding again replaces the former, and calls
 * them while attributes are worked out, the group sources in the order of the enum.
 */
#include "game/player/plants/plant_attr_sources.h"

#include <array>

namespace {
constexpr auto kCount = static_cast<size_t>(PlantAttrSource::Count);
std::array<PlantAttrSources::OfPlant, kCount> s_ofPlant;
std::array<PlantAttrSources::OfGroup, kCount> s_ofGroup;
}  // namespace

void PlantAttrSources::Add(PlantAttrSource source, OfPlant ask) {
  s_ofPlant[static_cast<size_t>(source)] = std::move(ask);
}
void PlantAttrSources::Add(PlantAttrSource source, OfGroup ask) {
  s_ofGroup[static_cast<size_t>(source)] = std::move(ask);
}

void PlantAttrSources::Ask(PlantAttrSource source, const PlantData& plant, ActorAttrImpactMgr& impacts) {
  const OfPlant& ask = s_ofPlant[static_cast<size_t>(source)];
  if (ask) ask(plant, impacts);
}
void PlantAttrSources::AskAllGroups(const PlantDataMgr& plants, const Give& give) {
  for (const OfGroup& ask : s_ofGroup) {
    // Empty for sources of single plants and for those never added; calling an empty std::function
    // would throw.
    if (ask) ask(plants, give);
  }
}
