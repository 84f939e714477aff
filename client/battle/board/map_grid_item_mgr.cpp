/*
 * Builds the cells of all players when a level begins, follows the battle through events and
 * answers questions about the own cells. The visuals of cell states live apart in m_itemVisuals:
 * the battle makes and frees them through the factory, so they don't go when cells are rebuilt.
 * Between stages MakeFakeDisplay takes their effects, RecoverEffObj gives them back to states at
 * the same place, and the end of CreateLevelMapGrid destroys the rest.
 */
#include "client/battle/board/map_grid_item_mgr.h"

#include "battle/actor/plant_entity.h"
#include "battle/board/battle_item_data.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/map_info.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "client/actor/actor_effects.h"
#include "client/actor/actor_manager.h"
#include "client/audio/audio_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "core/resources/vq_resources.h"
#include "core/singleton/game_parts.h"
#include "engine/ui/sprite.h"
#include "game/app/game_layer.h"
#include "game/app/root_mgr.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/level_cfg_mgr.h"

using BattleCore::BattleMapGridData;
using BattleCore::BattlePlayer;
using BattleCore::EntityTypeDefine;
using BattleCore::EntityVisualFactory;
using BattleCore::IEntityVisual;
using BattleCore::MapGridEntity;
using BattleCore::MapInfo;
using BattleCore::PlantEntity;

namespace {
constexpr char kRoot[] = "gridRoot", kFrame[] = "Battle/Board";

// Passes a missing player on as null, so callers have to test only the cell.
const BattleMapGridData* DataOf(const BattlePlayer* player, int32_t idx) {
  return player ? player->m_mapGridMgr->GetGridDataByGridIdx(idx) : nullptr;
}

// The key is the role id and the cell, not the entity, so that a new state on the same cell finds
// the effects of the one before.
std::pair<uint64_t, int32_t> PlaceOf(const MapGridEntity& state) {
  return {state.Player().CreateParam().roleId, state.GridIdx()};
}

template <class Items>
MapGridItem* CellAt(const Items* items, int32_t idx) {
  // A negative index becomes a huge size_t, so -1 fails the same test as an index past the end.
  // The entry found may itself be null, for a cell that is locked for good.
  return items && static_cast<size_t>(idx) < items->size() ? (*items)[static_cast<size_t>(idx)].get() : nullptr;
}

// In a duel the opponent's plants stand on the bare ground, without cells, and in a river nobody plants.
bool HasSeenBoard(const BattlePlayer& player) {
  if (ShownBattle().IsDuel()) return player.Index() == 0;
  return ShownBattle().GetCurBattleLevelLogicType() != BattleCore::BattleLevelLogicType::CobrandDrift;
}
}  // namespace

bool MapGridItemMgr::OnInit() {
  BattleCoreSys::OnRegisterViews.Add<&MapGridItemMgr::RegisterViews>(this);
  GameEvent::AddListener<&MapGridItemMgr::OnMapGridChg>(IBattleLogicEvent_Event::OnMapGridChg, this);
  GameEvent::AddListener<&MapGridItemMgr::OnTriggerItemActEff>(IBattleLogicEvent_Event::OnTriggerItemActEff, this);
  GameEvent::AddListener<&MapGridItemMgr::OnPutMapGrid>(IBattleLogicEvent_Event::OnPutMapGrid, this);
  return true;
}

// Makes the cells of all players. Cells of players on the other side are mirrored to where this player sees them.
void MapGridItemMgr::CreateLevelMapGrid() {
  DestroyAll();
  const BattleCoreSys& core = ShownBattle();
  // The old cells are gone by now, so without a running battle the board stays empty.
  if (!core.Logic()) return;
  m_gridRoot = RootMgr::Instance().CreateRoot(kRoot).RooTransform();
  m_gridRoot->Layer = GameLayer::EffectLayer;
  const bool isSelfFlipY = OwnBattlePlayer() && OwnBattlePlayer()->FlipY;
  for (const BattlePlayer* player : core.Logic()->Context().playerMgr->Players()) {
    const uint64_t roleId = player->CreateParam().roleId;
    // What counts is the difference to the own side. If the own FlipY is true, the own board gives
    // true != true and isn't mirrored, while a player with false is. Without an own player the own
    // side counts as not flipped.
    const bool isMirrored = player->FlipY != isSelfFlipY;
    if (HasSeenBoard(*player)) FrameZones(core.Logic()->GetMapInfo(), isMirrored);
    // Players whose board isn't seen get cells too, only inactive ones, so lookups by role id and
    // cell work alike for everyone.
    m_allPlayerItemCtrl[roleId] = CreateItems(core.Logic()->GetMapInfo(), *player, isMirrored);
    // New cells begin with LockState false, so the real locks are fetched at once. The list must
    // be in m_allPlayerItemCtrl before, or the call finds nothing.
    OnMapGridChg(roleId);
  }
  // The battle begins with these states, so none of them flashes as new.
  for (const MapGridItemVisual* state : m_itemVisuals) state->ShowOnCell(false);
  // Effects that no state has asked back by now aren't needed any more.
  FreeAllFakeDisplay();
}

// Leaves m_itemVisuals alone, since the battle frees those through FreeState.
void MapGridItemMgr::DestroyAll() {
  m_allPlayerItemCtrl.clear();
  RootMgr::Instance().DestroyRoot(kRoot);
  // Makes GetWillMoveIdx give -1 until the next check, not a cell of the board that has just gone.
  m_haveInvalidGrid = true;
}

// Puts a wooden frame around all cells of each zone.
void MapGridItemMgr::FrameZones(const MapInfo& map, bool isMirrored) {
  constexpr float kPixels = 100, kSide = 46, kEnds = 56;  // the frame's width beside the cells
  // With cells 1 wide and five columns the frame becomes 1 * 100 * 5 + 46 = 546 wide.
  const float cell = map.GetGridSize().x.AsFloat() * kPixels;
  int32_t last = -1;
  for (int32_t zone = 0; zone < map.GetBattleZoneCnt(); ++zone) {
    const int32_t first = last + 1;
    // Indices run on through the zones: with zones of 10 and 5 cells they are 0 to 9, then 10 to
    // 14. This is counted before the test below, so a zone without a frame doesn't shift the next
    // ones.
    last += map.GetBattleZoneGridCnt(zone);
    const Handle<Node> frame = VqResources::AllocGameObject(kFrame, m_gridRoot.Get());
    if (!frame || last < first) continue;
    const auto corner = [&](int32_t idx) { return BattleCoreUtil::ToVec(map.GridIdxToWorldPos(idx, isMirrored)); };
    // The middle between the first and the last cell is the middle of the zone, mirrored or not.
    frame->SetPosition((corner(first) + corner(last)) * 0.5f);
    const BattleCore::GridPos size = map.GetBattleZoneMaxXY(zone);
    frame->Find("Frame")->Get<Sprite>()->Extent = {cell * static_cast<float>(size.x) + kSide,
                                                   cell * static_cast<float>(size.y) + kEnds};
  }
}

// In a duel the two halves of the board look different.
MapGridItemMgr::Items MapGridItemMgr::CreateItems(const MapInfo& map, const BattlePlayer& player,
                                                  bool isMirrored) {
  const auto row = LevelTables().GetMapCfg(ShownBattle().GetStartParam()->m_mapID);
  // Has an entry for every index of the map, so a cell's index is its place in the list. Without a
  // row for the map all entries stay null.
  Items items(static_cast<size_t>(map.GetAllBattleZoneGridCnt()));
  int32_t start = 0;
  for (int32_t zone = 0; row && zone < map.GetBattleZoneCnt(); ++zone) {
    const int32_t count = map.GetBattleZoneGridCnt(zone);
    for (int32_t idx = start; idx < start + count; ++idx) {
      // Leaves null in the list, and the cells after it keep their indices.
      if (map.FixLockGridIdxList().Contains(idx)) continue;
      const Vec3 position = BattleCoreUtil::ToVec(map.GridIdxToWorldPos(idx, isMirrored));
      auto& item = items[static_cast<size_t>(idx)];
      item = std::make_unique<MapGridItem>(*m_gridRoot, row->GridResPath, idx, position);
      // In a duel with one zone of 20 cells, 0 to 9 get GridIcon and 10 to 19 get GridIcon2.
      item->SetIcon(ShownBattle().IsDuel() && idx >= count / 2 ? row->GridIcon2 : row->GridIcon);
      if (!HasSeenBoard(player) && item->Go) item->Go->SetActive(false);
    }
    start += count;
  }
  return items;
}

void MapGridItemMgr::OnMapGridChg(uint64_t roleId) {
  const auto items = m_allPlayerItemCtrl.find(roleId);
  BattlePlayer* player = ShownBattle().GetPlayerById(roleId);
  // The change may concern a player whose cells haven't been made; CreateLevelMapGrid calls this
  // again once they are.
  if (items == m_allPlayerItemCtrl.end() || !player) return;
  for (const BattleMapGridData& cell : player->m_mapGridMgr->GetMapGridDatas()) {
    MapGridItem* item = CellAt(&items->second, cell.GridIdx);
    if (item) item->RefreshGridLockState(!cell.IsUnlock);
  }
}

void MapGridItemMgr::OnTriggerItemActEff(uint32_t actorId) {
  constexpr uint32_t kActs = 46;
  const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(actorId);
  if (actor && actor->ActorType() == BattleCore::ActorEntityType::ePlant) {
    ActorEffects::TrySetEffectOn(*actor, kActs, true, true);
  }
}

void MapGridItemMgr::OnPutMapGrid(uint64_t roleId) {
  constexpr int32_t kMoreCells = 212;
  if (ActorHelper::IsSelfRoleId(roleId)) AudioSys::GameMgr().PlayAudioEffect(kMoreCells);
}

const MapGridItemMgr::Items* MapGridItemMgr::ItemsOf(uint64_t roleId) const {
  const auto found = m_allPlayerItemCtrl.find(roleId);
  return found == m_allPlayerItemCtrl.end() ? nullptr : &found->second;
}
const MapGridItemMgr::Items* MapGridItemMgr::SelfItems() const {
  return ItemsOf(CurPlayer() ? CurPlayer()->roleid : 0);
}

MapGridItem* MapGridItemMgr::GetSelfGridItem(int32_t idx) const { return CellAt(SelfItems(), idx); }

// Gives null for a state of another player, even if his board is seen.
MapGridItem* MapGridItemMgr::CellOf(const MapGridEntity& state) const {
  return ActorHelper::IsSelfRoleId(state.Player().CreateParam().roleId) ? GetSelfGridItem(state.GridIdx())
                                                                        : nullptr;
}

// True also promises that GetSelfGridItem isn't null for this index, and MarkHelped relies on
// that.
bool MapGridItemMgr::CheckSelfGridIsUnlock(int32_t idx) const {
  const MapGridItem* item = GetSelfGridItem(idx);
  return item && !item->LockState;
}

// MapGridItem is here the battle's entity for the state on the cell, not the class that shows a
// cell.
bool MapGridItemMgr::CheckSelfHasState(int32_t idx) const {
  const BattleMapGridData* cell = DataOf(OwnBattlePlayer(), idx);
  return cell && cell->MapGridItem;
}
bool MapGridItemMgr::CheckHasNegativeState(int32_t idx) const {
  // CheckSelfHasState goes first because it proves that both pointers used after it are there.
  return CheckSelfHasState(idx) && DataOf(OwnBattlePlayer(), idx)->MapGridItem->HasNegativeState();
}
PlantEntity* MapGridItemMgr::GetPlantEntityInSelfGrid(int32_t idx) const {
  const BattleMapGridData* cell = DataOf(OwnBattlePlayer(), idx);
  PlantEntity* plant = cell ? cell->LinkPlantEntity : nullptr;
  // A dead plant may still be linked to its cell; it counts as none.
  return plant && !plant->IsDied() ? plant : nullptr;
}

std::vector<MapGridItem*> MapGridItemMgr::GetGridsOfPlant(uint64_t roleId, uint32_t plantActorId) const {
  std::vector<MapGridItem*> cells;
  const BattlePlayer* player = ShownBattle().GetPlayerById(roleId);
  if (!player) return cells;
  for (const BattleMapGridData& cell : player->m_mapGridMgr->GetMapGridDatas()) {
    // A large plant is linked to several cells, so each of them is added.
    const bool isOfPlant = cell.LinkPlantEntity && cell.LinkPlantEntity->ActorID == plantActorId;
    MapGridItem* item = isOfPlant ? CellAt(ItemsOf(roleId), cell.GridIdx) : nullptr;
    if (item) cells.push_back(item);
  }
  return cells;
}

void MapGridItemMgr::SetEditorGridMode(bool isOn) {
  if (!SelfItems()) return;
  for (const auto& item : *SelfItems()) {
    if (item) item->SetEditorGridMode(isOn);
  }
}

void MapGridItemMgr::RegisterViews(EntityVisualFactory& factory) {
  factory.RegVisualFactory(EntityTypeDefine::EntityMapGridItem,
                           EntityVisualFactory::Alloc::Of<&MapGridItemMgr::CreateState>(this),
                           EntityVisualFactory::Free::Of<&MapGridItemMgr::FreeState>(this));
}

IEntityVisual* MapGridItemMgr::CreateState(EntityTypeDefine, BattleCore::Entity& entity) {
  // The cast holds because the factory is told to use this function for EntityMapGridItem alone.
  return m_itemVisuals.emplace_back(new MapGridItemVisual(static_cast<MapGridEntity&>(entity)));
}

void MapGridItemMgr::FreeState(EntityTypeDefine, IEntityVisual* state) {
  // Must go before the delete: CreateLevelMapGrid and MakeFakeDisplay walk this list and would
  // meet a dead pointer.
  std::erase(m_itemVisuals, state);
  delete state;
}

void MapGridItemMgr::MakeFakeDisplay() {
  // Effects left from an earlier call are destroyed first, as the assignment below would drop
  // their handles.
  FreeAllFakeDisplay();
  for (MapGridItemVisual* state : m_itemVisuals)
    m_fakeDisplayList[PlaceOf(state->BindEntity())] = state->TakeEffects();
}

Handle<EffectObject> MapGridItemMgr::RecoverEffObj(const MapGridEntity& state, const std::string& path) {
  const auto kept = m_fakeDisplayList.find(PlaceOf(state));
  if (kept == m_fakeDisplayList.end()) return nullptr;
  const auto same = std::ranges::find(kept->second, path, &MapGridItemVisual::Shown::path);
  if (same == kept->second.end()) return nullptr;
  // Copied before the erase, which makes `same` invalid. From here on the effect is the caller's,
  // and FreeAllFakeDisplay no longer destroys it.
  const Handle<EffectObject> effect = same->effect;
  kept->second.erase(same);
  return effect;
}

void MapGridItemMgr::FreeAllFakeDisplay() {
  // The list is emptied before the loop runs over its old content, so a second call has nothing to
  // destroy twice.
  for (const auto& [place, kept] : std::exchange(m_fakeDisplayList, {})) {
    for (const MapGridItemVisual::Shown& each : kept) EffectSys::DestroyEffect(each.effect);
  }
}

void InGame_battle_board() { AddSystem<MapGridItemMgr>(); }
