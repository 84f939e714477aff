#include "features/battle/merge_board/merge_item.h"

#include <algorithm>

#include "battle/player/battle_player.h"
#include "client/actor/plant_intg_info.h"
#include "client/audio/audio_sys.h"
#include "client/battle/control/battle_sys.h"
#include "client/effect/merge_moment.h"
#include "config/rows/activity.h"
#include "config/rows/battle_item.h"
#include "config/rows/level.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "features/battle/hud/watch_ad_data.h"
#include "features/battle/tips/battle_tips.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/save/save_records.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/ui_sys.h"

using BattleCore::BattlePlayer;
using BattleCore::GridGraphData;

namespace {

constexpr float kHalf = BattleMergeUIItem::kCell / 2;
constexpr uint32_t kMergeLevel = 1, kSwallowed = 2;  // kinds of plates in the table MergeLvIconConfig

uint32_t SkinOf(int32_t plantId) {
  if (const BattlePlayer* player = OwnBattlePlayer())
    return static_cast<uint32_t>(player->m_plantFashionDataDict.Get(plantId));
  return CurPlayer() ? CurPlayer()->FashionData->GetPlantWearingFashionId(static_cast<uint32_t>(plantId)) : 0;
}

// Each merge level has its picture, and so has it in each skin.
std::string GetPlantMergeIcon(int32_t plantId, int32_t mergeLv) {
  const uint32_t skin = SkinOf(plantId);
  const std::string worn =
      skin != 0 ? FashionTables().GetPlantFashionMergeIcon(static_cast<int32_t>(skin), mergeLv) : "";
  return worn.empty() ? PlantTables().GetPlantViewIcon(plantId, mergeLv) : worn;
}

void ShowPlate(Handle<Image> plate, Handle<Text> number, uint32_t kind, int32_t level) {
  const auto icon = PlantTables().GetMergeLvIcon(kind, static_cast<uint32_t>(level));
  if (icon) UISpriteHelper::SetSprite(plate, icon->IconName);
  number->SetText(std::to_string(level));
}

}  // namespace

void BattleMergeUIItem::BindMemberProperty() {
  m_quickMergeWidget = CreateWidgetByType<BattleQuickMergeWidget>(m_tfQuickMergeNode);
  m_imgAttackRange = CreateWidgetByType<AttackRangeWidget>(m_tfAtkRange);
}

void BattleMergeUIItem::RegisterEvent() {
  AddUIEvent<&BattleMergeUIItem::RefreshRotateBtnShow>(IBattleUI_Event::OnShowGridRotateBtn);
}

void BattleMergeUIItem::OnDestroy() {
  ClearCacheData();
  m_cacheData = nullptr;
}

void BattleMergeUIItem::SetData(const Ref<BattleCore::BattleItemData>& data) {
  PlantActorID = 0;
  if (!data) return;
  m_cacheData = data;
  m_plantConfig = data->IsPlant() ? PlantTables().GetPlantConfig(data->ItemID) : nullptr;
}

// --- Its picture

void BattleMergeUIItem::RefreshDisplay() {
  if (!m_cacheData) return;
  m_imgIcon->SetActive(IsPlant());
  m_tfAtkRange->SetActive(IsPlant());
  m_goMergeMark->SetActive(false);
  const std::string icon = IsPlant() ? GetPlantMergeIcon(m_cacheData->ItemID, m_cacheData->MergeLv) : "";
  if (!icon.empty()) UISpriteHelper::SetSprite(m_imgIcon, icon);
  ShowCells();
  RefreshMergeLvIcon();
  RefreshADIcon();
  RefreshRotateBtnShow();
}

Vec3 BattleMergeUIItem::CellPosition(int32_t x, int32_t y) const {
  const GridGraphData& shape = m_cacheData->GraphData();
  return {kCell * static_cast<float>(x) + kHalf - kHalf * static_cast<float>(shape.W),
          kCell * static_cast<float>(y) + kHalf - kHalf * static_cast<float>(shape.H)};
}

// Places a copy of the sample on each cell that the shape fills, and returns how many. Copies in `pool` are used
// again.
template <class F>
size_t BattleMergeUIItem::PlaceCells(std::vector<Handle<Node>>& pool, Node& sample, F isFilled) {
  const GridGraphData& shape = m_cacheData->GraphData();
  size_t shown = 0;
  for (int32_t y = 0; y < shape.H; ++y) {
    for (int32_t x = 0; x < shape.W; ++x) {
      if (!isFilled(shape, x, y)) continue;
      if (shown == pool.size()) pool.push_back(sample.Clone(sample.Parent()));
      pool[shown]->SetActive(true);
      pool[shown++]->SetPosition(CellPosition(x, y));
    }
  }
  for (size_t i = shown; i < pool.size(); ++i) pool[i]->SetActive(false);
  return shown;
}

// Pieces show which cells they open; pieces and plants can be touched only where their shape is.
void BattleMergeUIItem::ShowCells() {
  const GridGraphData& shape = m_cacheData->GraphData();
  m_go->GetRect()->SizeDelta = Vec2{static_cast<float>(shape.W), static_cast<float>(shape.H)} * kCell;
  if (!IsPlant()) SetState(m_curItemState);  // a piece that was turned takes another size
  m_goDebugRedPoint->SetPosition(CellPosition(0, 0));
  const auto isFilled = [](const GridGraphData& of, int32_t x, int32_t y) { return of.CheckIsFill(x, y); };
  PlaceCells(m_touchGridList, *m_rectForDrag, isFilled);
  const auto isSoil = [this](const GridGraphData& of, int32_t x, int32_t y) {
    return !IsPlant() && of.CheckIsFill(x, y);
  };
  const size_t soil = PlaceCells(m_gridImgList, *m_imgGrid->GetNode(), isSoil);
  const auto map = BattleSys::Instance().DataMgr.ShownMap();
  for (size_t i = 0; i < soil; ++i) {
    UISpriteHelper::SetSprite(m_gridImgList[i]->Get<Image>(), map ? map->GridIcon : "bl_grid");
  }
}

// The badges stand on the last cell of the lowest row.
void BattleMergeUIItem::RefreshMergeLvIcon() {
  constexpr float kInside = 11;
  const bool hasLevel = IsPlant() && !m_cacheData->IsUniversal();
  m_imgMergeLv->SetActive(hasLevel);
  m_imgSwallowIcon->SetActive(false);
  if (!hasLevel) return;
  const GridGraphData& shape = m_cacheData->GraphData();
  m_tfIconNode->SetPosition({RightEdge(shape, kCell) - kInside, kInside - kHalf * static_cast<float>(shape.H)});
  const bool isOff = SavedSetting(SystemSaveData::battlePlantComposeLvOff) > 0;
  m_imgMergeLv->SetActive(!isOff);
  // The plant's row tells: a hybrid that was made while it waited still has the type of its parts.
  const bool isHybrid = m_plantConfig && IsHybrid(*m_plantConfig);
  const int32_t before = isHybrid ? ParamConfigMgr::Instance().GetIntParam(FuncIdDef::BattleMaxMergeLv) : 0;
  ShowPlate(m_imgMergeLv, m_textMergeLv, kMergeLevel, m_cacheData->MergeLv + before);
  RefreshSwallowIcon();
}

void BattleMergeUIItem::RefreshSwallowIcon() {
  const BattlePlayer* player = OwnBattlePlayer();
  const bool isShown = m_cacheData->SwallowNum != 0 && !m_cacheData->IsMaxLv() && player &&
                       player->CanMergeSwallowPlant(m_cacheData->ItemID);
  m_imgSwallowIcon->SetActive(isShown);
  if (isShown) ShowPlate(m_imgSwallowIcon, m_textSwallow, kSwallowed, m_cacheData->SwallowNum);
}

void BattleMergeUIItem::RefreshADIcon() {
  const GridGraphData& shape = m_cacheData->GraphData();
  int32_t filled = 0;  // cells of the highest row
  for (int32_t x = 0; x < shape.W; ++x) filled += shape.CheckIsFill(x, shape.H - 1);
  m_goADIcon->SetPosition({kHalf * static_cast<float>(shape.W) - kCell * static_cast<float>(filled),
                           kHalf * static_cast<float>(shape.H)});
  RefreshAdNode();
}

void BattleMergeUIItem::RefreshAdNode() { ShowADInfo(m_cacheData && m_cacheData->CurLockByAd); }
void BattleMergeUIItem::ShowADInfo(bool isLocked) {
  m_goADIcon->SetActive(isLocked);
  for (const Handle<Node>& cell : m_touchGridList) cell->Find("m_goADFrame")->SetActive(isLocked);
}

void BattleMergeUIItem::ShowShape() {
  const bool isKnown = m_plantConfig && !m_plantConfig->BoxShape.empty();
  m_imgShape->SetActive(isKnown);
  if (!isKnown) return;
  UISpriteHelper::SetSprite(m_imgShape, m_plantConfig->BoxShape);
  const GridGraphData& shape = m_cacheData->GraphData();
  m_imgShape->GetNode()->SetPosition({-kHalf * static_cast<float>(shape.W), kHalf * static_cast<float>(shape.H)});
}

void BattleMergeUIItem::SetIconDarkColorOrNot(bool isDark) {
  constexpr uint32_t kDark = 0x8A8A8A, kPlain = 0xFFFFFF;
  m_isDark = isDark;
  const Color color = Color::Hex(isDark ? kDark : kPlain);
  if (IsPlant()) {
    for (Image* each : m_imgIcon->GetNode()->GetAll<Image>()) each->Tint = color;
  } else {
    for (const Handle<Node>& cell : m_gridImgList) cell->Get<Image>()->Tint = color;
  }
}

void BattleMergeUIItem::ShowAttackRange() {
  if (!m_plantConfig || m_plantConfig->AttackRange == 0) return;
  m_imgAttackRange->SetAttackRangeVal(m_plantConfig->AttackRange);
  m_imgAttackRange->IsShowAttackRange(true);
}
void BattleMergeUIItem::DisableAttackRange() {
  Tween::Cancel(m_imgAttackRange->m_go.Get());
  m_imgAttackRange->m_go->SetActive(false);
}

void BattleMergeUIItem::ShowMergeSuccEffect() {
  MergeMoment{m_imgIcon->GetNode(), m_imgMergeLv->GetNode(), m_tfLight, kCell}.Play();
}

// Strong plants appear with a light.
void BattleMergeUIItem::CheckRefreshOutPlantEffect(bool isNewItem) {
  constexpr int32_t kSysSoundRefreshJP = 225;
  constexpr uint32_t kAbove = 64, kBelow = 65;
  constexpr float kSeconds = 1;
  if (!isNewItem || m_cacheData->MergeLv <= 1) return;
  AudioSys::GameMgr().PlayAudioEffect(kSysSoundRefreshJP);
  Replay(m_refreshItemEffGo1, kAbove, m_tfEffect);
  Replay(m_refreshItemEffGo2, kBelow, m_tfEffectBtm);
  EndTimer(m_refreshEffTimer);
  m_refreshEffTimer = AfterReal<&BattleMergeUIItem::HideRefreshEffects>("PlantRefreshEff", kSeconds);
}
void BattleMergeUIItem::HideRefreshEffects() {
  if (m_refreshItemEffGo1) m_refreshItemEffGo1->SetActive(false);
  if (m_refreshItemEffGo2) m_refreshItemEffGo2->SetActive(false);
}

void BattleMergeUIItem::ClearCacheData() {
  DisableAttackRange();
  Tween::Cancel(m_go.Get());
  EndTimer(m_refreshEffTimer);
  HideRefreshEffects();
  SetCurPlantIsCanQuickMerge(false, {});
  if (m_isDark) SetIconDarkColorOrNot(false);
  m_tweenToLocPosAct = nullptr;
  m_plantConfig = nullptr;
  IsInBelt = false;
  PlantActorID = 0;
  OnDestroyGuide();
}

// --- Its place

// A piece that is lifted becomes as large as it will be on the board. Where it waits, large ones become smaller,
// and leave room for their neighbours and for the buttons below.
float BattleMergeUIItem::SizeIn(ItemState state) const {
  constexpr float kPixelsOfUnit = 100, kApart = 15, kHighest = 96;
  if (state == ItemState::Moving) {
    const float cell = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::GridSize) * kPixelsOfUnit;
    return cell > 0 ? cell / kCell : 1;
  }
  if (state != ItemState::InAwait) return 1;
  const GridGraphData& shape = m_cacheData->GraphData();
  const auto fits = [](float room, int32_t cells) {
    return room / (kCell * static_cast<float>(std::max(cells, 1)));
  };
  const float size = std::min(1.0f, fits(kHighest, shape.H));
  return PlaceWidth <= 0 ? size : std::min(size, fits(PlaceWidth - kApart, std::max(shape.W, shape.H)));
}

void BattleMergeUIItem::SetState(ItemState state) {
  m_curItemState = state;
  m_goRotateNode->SetActive(state != ItemState::Moving);
  const float scale = SizeIn(state);
  m_go->Scale = {scale, scale, 1};
  m_tfAtkRange->Scale = m_goRotateNode->Scale = {1 / scale, 1 / scale, 1};
}

Vec3 BattleMergeUIItem::GetWorldCenterPoint() const {
  return UISys::Instance().ConvertFromUISpace(m_goDebugRedPoint->WorldPosition());
}

Vec3 BattleMergeUIItem::GetWorldCenterOffset() const {
  const GridGraphData& shape = m_cacheData->GraphData();
  const float half = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::GridSize) / 2;
  return {half * static_cast<float>(shape.W - 1), 0, half * static_cast<float>(shape.H - 1)};
}

void BattleMergeUIItem::LeanTweenToLocPos(float x, float seconds, Delegate<void()> arrived) {
  Tween::Cancel(m_way);
  m_way = Tween::MoveLocal(m_go.Get(), {x, 0, 0}, seconds)
              .Step(Delegate<void(float)>::Of<&BattleMergeUIItem::OnMoved>(this))
              .Done(std::move(arrived))
              .Start();
}
void BattleMergeUIItem::LeanTweenRotateZ(float degrees) {
  constexpr float kSeconds = 0.3f;
  Tween::TurnZ(m_go.Get(), degrees, kSeconds).Start();
}
void BattleMergeUIItem::ResetPosAndRotate() {
  Tween::Cancel(m_go.Get());
  m_go->SetPosition({});
  m_go->Rotation = {};
}

// --- What a tap does

void BattleMergeUIItem::OnClickAdBtn() {
  if (m_guideCanvas || !m_cacheData) return;
  if (m_cacheData->CurLockByAd) return WatchAD(-1, 0, 0);
  if (!IsPlant()) return;
  ShowBattleTip(m_cacheData);
  m_quickMergeWidget->OnQuickMergeBtnTweenAnim(true);
}

void BattleMergeUIItem::WatchAD(int32_t targetGridIndex, uint32_t targetUid, int32_t targetActorId) {
  if (!m_cacheData->CurLockByAd) return;
  GameEvent::Get<IBattleUI>().ShowBattleADTip({.AdType = ResDef::AdType::AD_TYPE_BATTLE_UNLOCK_BAG_ITEM,
                                               .ItemData = m_cacheData,
                                               .targetGridIndex = targetGridIndex,
                                               .targetUid = targetUid,
                                               .targetActorId = targetActorId});
}
void BattleMergeUIItem::WatchAD(const UnlockGridCmdParam& cells) {
  if (!m_cacheData->CurLockByAd) return;
  GameEvent::Get<IBattleUI>().ShowBattleADTip({.AdType = ResDef::AdType::AD_TYPE_BATTLE_UNLOCK_BAG_ITEM,
                                               .ItemData = m_cacheData,
                                               .unlockGridParam = cells});
}

void BattleMergeUIItem::RefreshRotateBtnShow() {
  const BattlePlayer* player = OwnBattlePlayer();
  m_btnRotate->SetActive(m_cacheData && !IsPlant() && player && player->CanRotateGrid);
}
void BattleMergeUIItem::OnClickRotateBtn() {
  const BattlePlayer* player = OwnBattlePlayer();
  if (m_cacheData && !IsPlant() && player && player->CanRotateGrid) {
    ShownBattle().RotateGrid(m_cacheData->Uid);
  }
}

void BattleMergeUIItem::SetGuideItem(int32_t order) {
  if (m_guideCanvas) return;
  m_guideCanvas = &m_go->Add<Canvas>();
  m_guideCanvas->SortingOrder = order + 1;
}
void BattleMergeUIItem::OnDestroyGuide() { ::Destroy(std::exchange(m_guideCanvas, nullptr).Get()); }

void BattleMergeUIItem::SetCurPlantIsCanQuickMerge(bool isCan, const CanQuickMerge& check) {
  const uint32_t uid = isCan && IsPlant() && !m_cacheData->IsUniversal() ? m_cacheData->Uid : 0;
  if (std::exchange(m_markedUid, uid) == uid) return;  // it is marked already: the arrow bounces on
  m_canQuickMerge = uid != 0 ? check : CanQuickMerge();
  m_quickMergeWidget->SetCurPlantIsCanQuickMerge(uid != 0, Uid(), 0, true, check);
}

bool BattleMergeUIItem::ManuallyTriggerQuickMerge() const {
  if (!m_canQuickMerge || !m_canQuickMerge(m_markedUid, 0)) return false;
  GameEvent::Get<IBattleUI>().OnItemClickQuickMerge(m_markedUid, 0);
  return true;
}
