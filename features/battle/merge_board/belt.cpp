#include "features/battle/merge_board/belt.h"

#include "battle/board/battle_item_data.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/battle_item.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/elite_challenge.h"
#include "config/rows/plant.h"
#include "engine/motion/tween.h"
#include "features/battle/merge_board/item_places.h"
#include "game/event/IBattleUI.h"
#include "game/tables/battle_config_managers.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

using BattleCore::BattleItemData;
using BattleCore::BattlePlantType;

namespace {

constexpr int32_t kDragHere = 21002006;

bool IsBossOfAllServers() {
  return BattleSys::Instance().DataMgr.ChapterType() == ResDef::ChapterType::CHAPTER_TYPE_CROSS_WORLD_BOSS;
}

// The bin pays for hybrids as for the highest level, for universal plants as for the lowest.
int32_t RecycledLevel(const BattleItemData& item) {
  if (item.PlantType == BattlePlantType::HYBRID_PLANT_TYPE) return 5;
  return item.IsUniversal() ? 1 : item.MergeLv;
}

// What the bin gives for the item, as a text; empty when it gives nothing.
std::string Offer(const BattleItemData& item) {
  constexpr int32_t kLevel = 21002004, kForExperience = 21002005, kAway = 21110004, kPlainQuality = 2;
  const int32_t level = RecycledLevel(item);
  const auto price = LevelTables().GetEliteRecycleCfg(static_cast<uint8_t>(item.ItemType), level);
  const auto row = BattlePlantCfgMgr::Instance().GetItemCfg(item.ItemID);
  if (!price || !row) return {};
  const auto plant = item.IsPlant() ? PlantTables().GetPlantConfig(item.ItemID) : nullptr;
  const int32_t quality = plant ? static_cast<int32_t>(plant->Quality) : kPlainQuality;
  const std::string name = UICommonCfg::GetColorDesc(UICommonCfg::GetQualityLightColorText(quality),
                                                     (item.IsPlant() ? G::R(kLevel, level) : "") + row->Name);
  if (IsBossOfAllServers()) return G::R(kAway, name);
  return G::R(kForExperience, name, Colored("f4ea7a"_rgb, Format("+{0}", price->GetExp)));
}

}  // namespace

void BattleBeltUIWidget::BindMemberProperty() {
  SetTheme();
  m_speed = BeltMoveSpeed();
  m_segment = m_goBeltImgGroup->Size().x;
  m_goBeltImgGroup->SetActive(false);
  for (size_t i = 0; i < 2; ++i) {
    m_goBelts.push_back(m_goBeltImgGroup->Clone(m_tfBeltItemGroup.Get()));
    m_goBelts[i]->SetActive(true);
    Roll(i, m_segment * static_cast<float>(i));
  }
  ShowTip(nullptr);
}

void BattleBeltUIWidget::RegisterEvent() {
  AddUIEvent<&BattleBeltUIWidget::OnSetMoveBeltPause>(IBattleUI_Event::OnSetMoveBeltPause);
}

void BattleBeltUIWidget::OnDestroy() {
  for (const Handle<Node>& belt : m_goBelts) Tween::Cancel(belt.Get());
  Tween::Cancel(m_textRecycleTips->GetNode());
  if (m_recycleEffGo) Tween::Cancel(m_recycleEffGo->m_GoObj());
}

// There are two looks. The one for the boss of all servers takes its pictures from his row. Without one for the
// belt itself the plates stay.
void BattleBeltUIWidget::SetTheme() {
  const bool isBoss = IsBossOfAllServers();
  m_goStyle_1->SetActive(!isBoss);
  m_goStyle_2->SetActive(isBoss);
  const auto chapter = BattleSys::Instance().DataMgr.ChapterCfg;
  const auto boss =
      isBoss && chapter ? CrossWorldBossConfigMgr::Instance().GetCrossWorldBossCfg(chapter->ChapterID) : nullptr;
  const bool hasOwnBelt = boss && !boss->BeltBg.empty();
  m_goBeltImgStyle_1->SetActive(!hasOwnBelt);
  m_goBeltImgStyle_2->SetActive(hasOwnBelt);
  if (!boss) return;
  UISpriteHelper::SetSprite(m_imgS2Top, boss->BeltTop);
  UISpriteHelper::SetSprite(m_imgS2Btm, boss->BeltBtm);
  UISpriteHelper::SetSprite(m_imgS2Left, boss->BeltLR);
  UISpriteHelper::SetSprite(m_imgS2Right, boss->BeltLR);
  UISpriteHelper::SetSprite(m_imgMovingBelt_1, boss->BeltBg);
}

// Two pieces of the belt follow each other: the one that leaves at the left comes back at the right.
void BattleBeltUIWidget::Roll(size_t index, float fromX) {
  Node* belt = m_goBelts[index].Get();
  belt->SetPosition({fromX, 0, 0});
  const auto again = Delegate<void()>::Fn(this, [this, index] { Roll(index, m_segment); });
  Tween::MoveLocalX(belt, -m_segment, (m_segment + fromX) / m_speed).Done(again).Start();
}

void BattleBeltUIWidget::OnSetMoveBeltPause(bool isPaused) {
  for (const Handle<Node>& belt : m_goBelts) isPaused ? Tween::Pause(belt.Get()) : Tween::Resume(belt.Get());
}

// --- The bin

void BattleBeltUIWidget::SetTrashImgBgActive(bool isActive, const BattleItemData* dragged) {
  m_tfTrasnImgBg->SetActive(isActive);
  if (std::exchange(m_shownItem, dragged) != dragged) ShowTip(dragged);
}

void BattleBeltUIWidget::ShowTip(const BattleItemData* dragged) {
  const std::string offer = dragged ? Offer(*dragged) : "";
  m_textRecycleTips->SetText(offer.empty() ? TextConfigMgr::GetText(kDragHere) : offer);
  UISpriteHelper::SetSprite(m_imgTrashIcon, offer.empty() ? "fight_icon_huishou" : "fight_icon_huishou2");
  Beat(!offer.empty());
}

void BattleBeltUIWidget::Beat(bool isOn) {
  constexpr float kLarge = 1.1f, kSeconds = 0.3f;
  Node* tip = m_textRecycleTips->GetNode();
  Tween::Cancel(tip);
  tip->Scale = {1, 1, 1};
  if (isOn) {
    Tween::Scale(tip, {kLarge, kLarge, kLarge}, kSeconds).Curve(Ease::OutBack).PingPong().Unscaled().Start();
  }
}

void BattleBeltUIWidget::OnSetRecycleItemEffGoOn(bool isOn) {
  constexpr uint32_t kFlash = 64;
  constexpr float kSeconds = 0.5f;
  if (isOn) Replay(m_recycleEffGo, kFlash, m_tfRecycleEffect);
  if (!m_recycleEffGo) return;
  Node* flash = m_recycleEffGo->m_GoObj();
  Tween::Cancel(flash);
  m_recycleEffGo->SetActive(isOn);
  const auto end = Delegate<void()>::Of<&BattleBeltUIWidget::EndRecycleEffect>(this);
  if (isOn) Tween::Value(flash, 0, 1, kSeconds, {}).Unscaled().Done(end).Start();
}
