/*
 * Builds a small set of plants, items and a player's record, and translates between the board and
 * short texts. The constructor fills the tables and the record; Set() then starts the battle and
 * places things, Do() turns a sentence into a player's command and plays one frame, and Board()
 * writes the result in the form that Set() reads. Plants are named by their cell and waiting items
 * by their position in the list, which Uid() and PlantAt() turn into what the commands need.
 */
#include "battle/testing/board_world.h"

#include <cstdio>

#include "base/format.h"
#include "base/text.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/random_build_ctrl.h"

namespace BattleCore {
namespace {

constexpr int32_t kOneCell = 1, kTwoCells = 2, kMaxLevel = 3, kUnlocked = 15;

// Level 1 is left out, so plant 101 gives "101" at level 1 and "101/2" at level 2.
std::string Text(int32_t id, int32_t level) {
  return level == 1 ? Format("{0}", id) : Format("{0}/{1}", id, level);
}

int32_t Number(std::string_view text) {
  int32_t number = 0;
  if (!ParseNumber(text, number)) throw GameError(Format("'{0}' is no number", std::string(text)));
  return number;
}

}  // namespace

BoardWorld::BoardWorld() {
  Param(FuncIdDef::BattleMaxMergeLv, kMaxLevel);
  const auto shape = [&](int32_t id, const char* text) {
    Row<BattleItemGraphDataCfg>([&](auto& row) {
      row.GraphDataID = id;
      row.Data = text;
    });
  };
  shape(kOneCell, "11");
  shape(kTwoCells, "211");
  for (int32_t id : {kPea, kEmber, kSwallower, kSun, kFire}) AddPlant(id);
  AddPlant(kHedge, BattlePlantType::PLANT_TYPE, kTwoCells);
  AddPlant(kUniversal, BattlePlantType::UNIVERSAL_PLANT_TYPE);
  AddPlant(kHybrid, BattlePlantType::HYBRID_PLANT_TYPE, 1, kEmber);
  AddPlant(kUnknownHybrid, BattlePlantType::HYBRID_PLANT_TYPE, 1, kHedge);
  AddPlant(kWideHybrid, BattlePlantType::HYBRID_PLANT_TYPE, 2, kSun);
  // The swallower's parameter grows with its level, 1, 3 and 5, while the sun has 25 at each
  // level.
  for (int32_t level = 1; level <= kMaxLevel; ++level) {
    Row<BattleSpPlantMergeCfg>([&](auto& row) {
      row.PlantID = kSwallower;
      row.mergeLv = level;
      row.FuncType = SpPlantFuncType::SP_PLANT_SWALLOW;
      row.FuncParam = level * 2 - 1;
    });
    Row<BattleSpPlantMergeCfg>([&](auto& row) {
      row.PlantID = kSun;
      row.mergeLv = level;
      row.FuncType = SpPlantFuncType::SP_PLANT_SUN;
      row.FuncParam = 25;
    });
  }
  for (int32_t piece : {kPiece, kLongPiece}) {
    Row<BattleItemConfig>([&](auto& row) {
      row.ItemID = piece;
      row.ItemType = BattleItemType::BATTLE_ITEM_TYPE_ADDGRID;
      row.GraphDataID = piece == kPiece ? kOneCell : kTwoCells;
    });
  }
  // Cells 0 to 14 are unlocked, the first three rows of five.
  for (int32_t cell = 0; cell < kUnlocked; ++cell) {
    MapGridData& saved = PlayerRecord().MapGridDataList.emplace_back();
    saved.GridIdx = cell;
    saved.Unlock = 1;
  }
  // kUnknownHybrid is left out here, though its formula is in the tables like those of the other
  // two.
  for (uint32_t known : {kHybrid, kWideHybrid}) PlayerRecord().HybridPlants.emplace_back().PlantID = known;
}

// Adds the plant, an item with the same id that links to it, and a merge row for each level. The
// shared id lets a text use one number for a plant on the board and for its waiting item.
void BoardWorld::AddPlant(int32_t id, BattlePlantType type, int32_t cells, int32_t other) {
  const bool isHybrid = type == BattlePlantType::HYBRID_PLANT_TYPE;
  Row<PlantConfig>([&](auto& row) {
    row.PlantID = id;
    row.PlantType = type;
    row.GridCnt = cells;
    row.ModelID = 1;
    row.MagicType = id == kFire ? 2 : 0;
    row.GridRatio = row.QualityRatio = 1;
    row.IsSpecialPlant = id == kSwallower || id == kSun;
    row.NotNeedPick = id == kSun;
    if (isHybrid) {
      row.FormulaPlantID[0] = kPea;
      row.FormulaPlantID[1] = other;
    }
    row.BeginAttrList[0].DataType = ActorAttrDataType::Hp;
    row.BeginAttrList[0].AddType = ActorAttrAddType::ABSOLUTE_VAL;
    row.BeginAttrList[0].Value = 100;
  });
  Row<BattleItemConfig>([&](auto& row) {
    row.ItemID = row.LinkPlantID = id;
    row.ItemType = BattleItemType::BATTLE_ITEM_TYPE_PLANT;
    // The count of cells serves as the shape's id too, since kOneCell is 1 and kTwoCells is 2.
    // Another count would need a shape of its own.
    row.GraphDataID = cells;
  });
  for (int32_t level = 1; level <= kMaxLevel; ++level) {
    Row<BattlePlantMergeCfg>([&](auto& row) {
      row.PlantID = id;
      row.mergeLv = level;
    });
  }
  // A hybrid isn't among the plants that the player brings.
  if (isHybrid) return;
  BattleBasePlantData& brought = PlayerRecord().BasePlantData.emplace_back();
  brought.PlantId = id;
  brought.Level = 1;
}

// A word with a cell goes onto the board, one without waits as an item; "|" is skipped and only
// helps the reader. "6:102/2" first loses its level 2, then its cell 6, and what remains is plant
// 102.
void BoardWorld::Set(std::string_view board) {
  Start();
  for (std::string_view word : Split(board, ' ')) {
    if (word.empty() || word == "|") continue;
    int32_t level = 1, cell = -1;
    if (const size_t slash = word.find('/'); slash != word.npos) {
      level = Number(word.substr(slash + 1));
      word = word.substr(0, slash);
    }
    if (const size_t colon = word.find(':'); colon != word.npos) {
      cell = Number(word.substr(0, colon));
      word = word.substr(colon + 1);
    }
    if (cell >= 0) {
      Plant(cell, Number(word), level);
    } else {
      Player().m_mergeMgr->CreateItemToAwating(Number(word), level, 0);
    }
  }
  Draws();
}

// An empty board without items gives "|". Each plant is followed by a space and each item preceded
// by one, so the result can be compared as a whole.
std::string BoardWorld::Board() {
  std::string text;
  for (const BattleMapGridData& cell : Player().m_mapGridMgr->GetMapGridDatas()) {
    const PlantEntity* plant = cell.LinkPlantEntity;
    // A plant can be linked from several cells, but is written only at the one that it gives as
    // its own.
    if (plant && plant->GridIdx() == cell.GridIdx) {
      text += Format("{0}:{1} ", cell.GridIdx, Text(plant->PlantID(), plant->MergeLv()));
    }
  }
  text += "|";
  for (const Ref<BattleItemData>& item : Player().m_mergeMgr->AllAwitingItemDatas()) {
    text += " " + Text(item->ItemID, item->MergeLv);
  }
  return text;
}

// One new id, from 7001 on, serves for the perk, the effect group and the build, so the three rows
// refer to each other by the same number.
uint32_t BoardWorld::PerkBuild(GamePlaySkillFuncType type, const std::vector<FP>& params) {
  const uint32_t id = ++m_lastPerk;
  Row<GamePlaySkillCfg>([&](auto& row) {
    row.GPSkillId = id;
    row.FuncType = static_cast<int32_t>(type);
    for (size_t i = 0; i < params.size(); ++i) row.FuncParam[i] = params[i];
  });
  Row<AffixEffectGroupCfg>([&](auto& row) {
    row.EffectGroupID = row.AffixEffectLinkID = id;
    row.AffixEffectType = AffixEffectType::AFFIX_EFFECT_TYPE_GPSKILL;
  });
  Row<BuildConfig>([&](auto& row) { row.BuildID = row.AffixEffectGroupID = id; });
  return id;
}

uint32_t BoardWorld::Perk(GamePlaySkillFuncType type, const std::vector<FP>& params, bool isNewSelect) {
  const uint32_t id = PerkBuild(type, params);
  Start();
  Player().m_randomBuildCtrl->SelectBuild(id, isNewSelect);
  return id;
}

// A position past the end gives 9999, so Do() can still send a command when no such item waits.
uint32_t BoardWorld::Uid(int32_t item) {
  const auto& items = Player().m_mergeMgr->AllAwitingItemDatas();
  return item < items.Count() ? items[item]->Uid : 9999;
}

PlantEntity* BoardWorld::PlantAt(int32_t cell) { return Player().m_plantMgr->GetPlantEntityByGridIdx(cell); }

PlantEntity& BoardWorld::Plant(int32_t cell, int32_t plantID, int32_t mergeLv) {
  Start();
  return *Player().m_plantMgr->CreatePlant({.plantID = plantID, .mergeLv = mergeLv, .gridIdx = cell});
}

void BoardWorld::Do(const std::string& drag) {
  char what[8] = "", where[8] = "";
  int32_t from = 0, to = 0;
  // Both words are read with at most 7 characters, which fill the 8 bytes together with the
  // closing zero. All four parts must be there.
  if (std::sscanf(drag.c_str(), "%7s %d to %7s %d", what, &from, where, &to) != 4) {
    throw GameError("'" + drag + "' says nothing about the board");
  }
  const bool isPlant = std::string_view(what) == "plant";
  // Only one of the two is set: the uid for an item, the actor for a plant. An empty cell gives
  // actor 0.
  const uint32_t uid = isPlant ? 0 : Uid(from), actor = isPlant && PlantAt(from) ? PlantAt(from)->ActorID : 0;
  if (std::string_view(where) == "cell") {
    input.SendMoveItemPlantCmd(Player(), uid, actor, to);
  } else {
    // The first id is an actor or an item's uid, as isPlant tells, but the target is a waiting
    // item in both cases. "plant 5 to item 1" sends the actor in cell 5 and the uid of the second
    // item.
    input.SendMergeItemPlantCmd(Player(), isPlant ? actor : uid, Uid(to), isPlant);
  }
  Frames(1);
}

void BoardWorld::LevelView::OnEntityEvent(EntityVisualEvent event, const VisualParam&) {
  events += (events.empty() ? "" : " ") + std::to_string(static_cast<int32_t>(event));
}

// The first call connects m_view to the level, so events from before it are not in the text. Call
// it once before the action whose events matter.
std::string BoardWorld::Events() {
  if (!std::exchange(m_isWatched, true)) {
    using Factory = EntityVisualFactory;
    // The view is a member of this object, so the factory hands out its address and has nothing to
    // free.
    Start().VisualFactory().RegVisualFactory(
        EntityTypeDefine::BattleLevelLogic,
        Factory::Alloc::Fn(this, [this](EntityTypeDefine, Entity&) -> IEntityVisual* { return &m_view; }),
        Factory::Free::Fn(this, [](EntityTypeDefine, IEntityVisual*) {}));
    Context().logic->CreateVisual();
  }
  // Empties the text, so that the next call starts anew.
  return std::exchange(m_view.events, "");
}

}  // namespace BattleCore
