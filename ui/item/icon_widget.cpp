/*
 * Draws the marks and keeps the list that owns their lifetime on an icon. Marks of runes and seeds
 * look up m_itemID in the tables at each Refresh, so the id and the numbers in m_intParam must be
 * set before it.
 */
#include "ui/item/icon_widget.h"

#include "config/rows/farm.h"
#include "config/rows/goods.h"
#include "config/rows/rune.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

// Anchors in opposite corners with no extra size or offset make the mark exactly as large as its
// parent, also when that is resized.
void IconWidget::InitState() {
  Rect* rect = m_go->GetRect();
  if (!rect) return;
  rect->AnchorMin = {0, 0};
  rect->AnchorMax = {1, 1};
  rect->SizeDelta = {};
  rect->Anchored = {};
}

void IconComponents::Remove(int32_t type) {
  Handle<IconWidget> mark = Find(type);
  // Off the list before it is destroyed, so that nobody finds a dying mark there.
  m_all.Remove(type);
  if (mark) mark->Destroy();
}

void IconComponents::RemoveAll() {
  // Walks over a list of its own, so m_all is already empty while the marks are being destroyed.
  auto all = std::move(m_all);
  m_all.Clear();
  for (auto& [type, mark] : all) {
    if (mark) mark->Destroy();
  }
}

static Ptr<const ResDef::FuWenBaseConfig> RuneOf(const IconWidget& mark) {
  return FuWenTables().GetFuWenBaseCfg(static_cast<uint32_t>(mark.m_itemID));
}

// The first number chooses the question. A rune with IsUnique 1 and FuWenType 3 shows the mark at
// 0 but not at 2. An unknown rune hides it.
void IconUniqueComponent::Refresh() {
  constexpr int32_t kCore = 2;
  Ptr<const ResDef::FuWenBaseConfig> rune = RuneOf(*this);
  bool asksForCore = m_intParam[0] == kCore;
  m_textContent->SetText(G::R(asksForCore ? 21001105 : 21001154));
  Show(rune && (asksForCore ? rune->FuWenType == kCore : rune->IsUnique == 1));
}

void IconFuWenIconComponent::Refresh() {
  Ptr<const ResDef::FuWenBaseConfig> rune = RuneOf(*this);
  Show(rune != nullptr);
  if (!rune) return;
  UISpriteHelper::SetSprite(m_imgFrame, rune->FrameName);
  UISpriteHelper::SetSprite(m_imgIcon, rune->IconName);
  // Set from the full size each time, so repeated refreshes don't multiply the scale.
  m_imgIcon->GetNode()->Scale = Vec3(1, 1, 1) * rune->IconScale;
  m_imgFrame->GetNode()->Scale = Vec3(1, 1, 1) * rune->FrameScale;
  // The colours are texts in a row by quality: quality 3 reads text 20754017. Without six
  // characters the default colour replaces the tint of the rune before.
  const std::string color = G::R(20754014 + rune->Quality);
  m_imgIcon->Tint = color.size() == 6 ? UICommonCfg::ParseColor(color) : Color();  // some qualities have no colour
  m_textNum->SetText(m_intParam[0] == 0 ? "" : G::R(21001155, rune->Quality));
}

void IconBigRewardComponent::Refresh() { m_textNum->SetText(G::R(21003005)); }

void IconImgCommonComponent::SetSprite(std::string_view name, bool bSetNativeSize) {
  UISpriteHelper::SetSprite(m_imgCommon, name, bSetNativeSize);
}

void IconFarmSeedIconComponent::Refresh() {
  auto goods = ItemTables().GetGoodsConfig(static_cast<uint32_t>(m_itemID));
  // Unknown goods leave the mark as it was. Goods without a seed still get their quality pictures,
  // but the head picture stays.
  if (!goods) return;
  UISpriteHelper::SetSprite(m_imgQualityBg, UICommonCfg::GetSkillQualityBgImgName(goods->Quality));
  UISpriteHelper::SetSprite(m_imgQualityIcon, UICommonCfg::GetSkillQualityFrameImgName(goods->Quality));
  auto seed = HomeTables().GetSeedConfgiByItemID(m_itemID);
  if (seed) UISpriteHelper::SetSprite(m_imgHeadIcon, seed->Icon);
}

// The text never depends on a skill, so once at creation is enough.
void SkillIconHomeComponent::OnCreate() { m_textContent->SetText(G::R(21170019)); }
