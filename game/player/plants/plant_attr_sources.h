// What strengthens plants beside their own growth. Each feature that does so adds its source once, when the game
// starts:
//
//   PlantAttrSources::Add(PlantAttrSource::Runes, [](const PlantData& plant, ActorAttrImpactMgr& all) { ... });
//   PlantAttrSources::Add(PlantAttrSource::Titles, [](const PlantDataMgr&, const PlantAttrSources::Give& give) {
//     give({target, element, cells, row->ExtraAttr});
//   });
#pragma once

#include <cstdint>
#include <functional>
#include <span>

struct ActorAttrImpactMgr;
struct PlantData;
struct PlantDataMgr;
namespace ResDef {
struct ResAttrImpactData;
}

// In the order in which they are asked. The order matters: the stars of a plant multiply what came before them,
// which is its weapon.
enum class PlantAttrSource {
  Weapon,  // impacts for one plant
  Engraving,
  Runes,
  Beasts,
  LeagueSkills,
  Plants,  // from here on for a group of plants
  Farm,
  Titles,
  Clothes,
  Bonds,
  Guns,
  HeadFrames,
  ChatFrames,
  Weapons,
  Count
};

struct PlantAttrSources {
  struct Gift {
    uint32_t Target = 0;     // ExtraAttrTargetType; 0: nobody
    uint32_t MagicType = 0;  // for those of one element
    uint32_t GridCnt = 0;    // for those that take so many cells
    std::span<const ResDef::ResAttrImpactData> Impacts;
  };
  using Give = std::function<void(const Gift&)>;
  using OfPlant = std::function<void(const PlantData&, ActorAttrImpactMgr&)>;
  using OfGroup = std::function<void(const PlantDataMgr&, const Give&)>;

  static void Add(PlantAttrSource source, OfPlant ask);
  static void Add(PlantAttrSource source, OfGroup ask);

  // Adds what this source gives to the plant; nothing without such a source.
  static void Ask(PlantAttrSource source, const PlantData& plant, ActorAttrImpactMgr& impacts);
  static void AskAllGroups(const PlantDataMgr& plants, const Give& give);
};

// What a player's plants give to others: the source `Plants`.
void GiveOfPlants(const PlantDataMgr& plants, const PlantAttrSources::Give& give);
