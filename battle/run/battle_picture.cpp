#include "battle/run/battle_picture.h"

#include <algorithm>
#include <vector>

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/plant_entity.h"
#include "battle/actor/player_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/core/battle.h"
#include "battle/level/battle_level_logic.h"
#include "battle/num/ts_math.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "battle/player/random_build_ctrl.h"

namespace BattleCore {
namespace {

constexpr int32_t kColumns = 3;  // for each metre: letters are about twice as high as wide
constexpr int32_t kRows = 2;
constexpr int32_t kMaxSize = 100;  // metres

// The ground as rows of letters. A new letter covers the one that is there.
class Canvas {
 public:
  void Include(TSVector pos) {
    m_left = TSMath::Min(m_left, pos.x - 1);
    m_right = TSMath::Max(m_right, pos.x + 1);
    m_bottom = TSMath::Min(m_bottom, pos.z - 1);
    m_top = TSMath::Max(m_top, pos.z + 1);
  }
  void Open() {
    const int32_t width = std::clamp((m_right - m_left).AsInt(), 1, kMaxSize);
    const int32_t height = std::clamp((m_top - m_bottom).AsInt(), 1, kMaxSize);
    m_rows.assign(height * kRows, std::string(width * kColumns, ' '));
  }
  char LetterAt(TSVector pos) const {
    const Place place = PlaceOf(pos);
    return IsInside(place) ? m_rows[place.row][place.column] : '\0';
  }
  void Draw(TSVector pos, std::string_view text) {
    Place place = PlaceOf(pos);
    for (char letter : text) {
      if (IsInside(place)) m_rows[place.row][place.column] = letter;
      ++place.column;
    }
  }
  std::string Text() const {
    std::string text;
    for (const std::string& row : m_rows) text += row.substr(0, row.find_last_not_of(' ') + 1) + "\n";
    return text;
  }

 private:
  struct Place {
    int32_t row, column;
  };
  Place PlaceOf(TSVector pos) const {
    return {((m_top - pos.z) * kRows).AsInt(), ((pos.x - m_left) * kColumns).AsInt()};
  }
  bool IsInside(Place place) const {
    return place.row >= 0 && place.row < static_cast<int32_t>(m_rows.size()) && place.column >= 0 &&
           place.column < static_cast<int32_t>(m_rows[0].size());
  }

  FP m_left = -1, m_right = 1, m_bottom = -1, m_top = 1;
  std::vector<std::string> m_rows;
};

std::vector<TSVector> PathPoints(const BattleContext& context) {
  std::vector<TSVector> points;
  const ChapterConfig* chapter = context.logic->GetCurChapterConfig();
  const LevelMapConfig* map = chapter ? context.cfg->Level.GetMapCfg(chapter->MapID) : nullptr;
  if (!map) return points;
  for (uint32_t id : map->PathList) {
    const MonsterPathConfig* path = context.cfg->Level.GetMonsterPathConfig(id);
    if (!path) continue;
    TSVector from(path->MonsterPos.X, 0, path->MonsterPos.Y);
    for (int32_t i = 0; i < path->PathCnt; ++i) {
      const TSVector to(path->PathList[i].X, 0, path->PathList[i].Y);
      for (int32_t part = 0; part <= 10; ++part) points.push_back(from + (to - from) * (FP(part) / 10));
      from = to;
    }
  }
  return points;
}

std::string ItemText(int32_t itemID, int32_t mergeLv) {
  const std::string name =
      itemID > 0 && itemID <= 26 ? std::string(1, static_cast<char>('A' + itemID - 1)) : Format("#{0}.", itemID);
  return name + std::to_string(mergeLv);
}

char LetterOf(const ActorEntity& actor) {
  switch (actor.ActorType()) {
    case ActorEntityType::eGamePlayer: return '@';
    case ActorEntityType::ePet: return 'P';
    case ActorEntityType::eMonster:
      return actor.IsElite() ? 'e' : actor.IsBoss() || actor.IsWorldBoss() ? 'B' : 'm';
    default: return '\0';
  }
}

// Common monsters on one spot become a number.
char Joined(char there, char letter) {
  if (letter != 'm') return letter;
  if (there == 'm') return '2';
  if (there >= '2' && there < '9') return ++there;
  return there == '9' || there == '+' ? '+' : letter;
}

void DrawBoard(const BattlePlayer& player, Canvas& canvas) {
  for (const BattleMapGridData& cell : player.m_mapGridMgr->GetMapGridDatas()) {
    const PlantEntity* plant = cell.LinkPlantEntity;
    canvas.Draw(cell.GridPos, plant              ? ItemText(plant->PlantID(), plant->MergeLv())
                              : !cell.IsUnlock   ? "#"
                              : cell.MapGridItem ? "~"
                                                 : "_");
  }
}

std::string PlayerText(const BattlePlayer& player) {
  const PlayerEntity* hero = player.MainPlayerEntity();
  std::string text = Format("player {0}: {1} hp, {2} gold, level {3}", player.Index() + 1,
                            hero ? hero->Data->Hp() : 0, player.Gold(), player.Level);
  if (player.m_plantMgr->GetPlantEntityCnt() > 0) text += "; on the board";
  for (const PlantEntity* plant : player.m_plantMgr->GetAllPlantEntityList()) {
    text += Format(" {0}:{1}", plant->ActorID, ItemText(plant->PlantID(), plant->MergeLv()));
  }
  if (!player.m_mergeMgr->AllAwitingItemDatas().Empty()) text += "; waiting";
  for (const Ref<BattleItemData>& item : player.m_mergeMgr->AllAwitingItemDatas()) {
    text += Format(" {0}:{1}", item->Uid, ItemText(item->ItemID, item->MergeLv));
  }
  if (const RandomBuildNormalData* offer = player.m_randomBuildCtrl->GetCurSkillData()) {
    text += Format("; offer {0}:", offer->GID);
    for (uint32_t build : offer->BuildIDs) text += Format(" {0}", build);
  }
  return text + "\n";
}

}  // namespace

std::string BattlePicture(const Battle& battle) {
  const BattleContext& context = battle.Context();
  const std::vector<TSVector> path = PathPoints(context);
  Canvas canvas;
  for (TSVector each : path) canvas.Include(each);
  for (const BattlePlayer* player : context.playerMgr->Players()) {
    for (const BattleMapGridData& cell : player->m_mapGridMgr->GetMapGridDatas()) canvas.Include(cell.GridPos);
  }
  canvas.Open();

  for (TSVector each : path) canvas.Draw(each, ".");
  std::string players;
  for (const BattlePlayer* player : context.playerMgr->Players()) {
    DrawBoard(*player, canvas);
    players += PlayerText(*player);
  }
  int32_t monsters = 0;
  for (const ActorEntity* actor : context.actorMgr->GetAllActors()) {
    const char letter = actor->IsDied() ? '\0' : LetterOf(*actor);
    if (letter == '\0') continue;
    monsters += actor->ActorType() == ActorEntityType::eMonster;
    canvas.Draw(actor->Position(), std::string(1, Joined(canvas.LetterAt(actor->Position()), letter)));
  }
  for (const Bullet* bullet : context.bulletMgr->GetBullets()) canvas.Draw(bullet->transform.Position(), "*");
  return Format("frame {0}: {1} monsters\n", battle.CurrFrameId(), monsters) + canvas.Text() + players;
}

}  // namespace BattleCore
