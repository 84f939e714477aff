/*
 * Fills an item's square icon from either a reward record or an item with its config. Both ways
 * leave the item in m_curInfo and its quality in m_quality, draw picture, background and frame,
 * and end with ShowType and ShowGemPinjie. Equipment branches off to ShowEquip for its effects and
 * suit name; for other items the effects are taken away, since a cell may have shown equipment
 * before. Number, lock, grade and glow all read what RefreshData left behind, so it has to come
 * first.
 */
#include "ui/item/com_item.h"

#include "config/rows/equip.h"
#include "engine/motion/tween.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/player/items/item_info.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

namespace {
constexpr uint32_t kGlow = 314;
constexpr int32_t kFrameEffects = 30;  // the effect of a quality has this number plus the quality
constexpr int32_t kBaseEffects = 327;

// Both ends count. A quality above COLOR_CAI gets no effect instead of an id beyond the run of
// effects.
bool Between(int32_t quality, int32_t first) { return quality >= first && quality <= COLOR_CAI; }
}  // namespace

uint32_t ComItem::GetQualityKuangEffectId(int32_t quality) {
  // The effects follow each other by quality, so the id is a plain sum. The 0 for other qualities
  // is what Replace takes as "no effect".
  return Between(quality, COLOR_ZI) ? static_cast<uint32_t>(quality + kFrameEffects) : 0;
}
uint32_t ComItem::GetQualityDiEffectId(int32_t quality) {
  return Between(quality, COLOR_CHEN) ? static_cast<uint32_t>(quality + kBaseEffects) : 0;
}

void ComItem::ShowLook(int32_t quality) {
  UISpriteHelper::SetSprite(m_imgQualityBg, UICommonCfg::GetItemQualityImgName(quality));
  UISpriteHelper::SetSprite(m_imgFrame, UICommonCfg::GetPlantQualityFrameImgName(quality, false));
}

// Needs m_curInfo and m_quality to be set already. Both callers see to that.
void ComItem::ShowEquip() {
  ShowLook(m_quality);
  ShowEquipQualityBoxEffect(m_quality);
  ShowEquipQualityDiEffect(m_quality);
  Ptr<const ResDef::EquipSuitConfig> suit = m_curInfo->GetEquipSuitConfig();
  m_goSuit->SetActive(suit != nullptr);
  if (suit) m_textSuitName->SetText(suit->SuitAbbTextId);
}

// Builds an item of its own from the record, so that ShowType, SetLockState and ShowGemPinjie work
// for rewards just as for items the player owns. The record must not be null.
void ComItem::RefreshData(const Ref<BootyBaseShowData>& cfgData) {
  m_curInfo = MakeRef<ItemInfo>();
  m_curInfo->UpdateData(cfgData->type, static_cast<uint32_t>(cfgData->ItemId), static_cast<uint32_t>(cfgData->Num),
                        cfgData->AwardItemRunParam);
  m_curInfo->SetBootyQuality(cfgData->Quality);
  m_quality = cfgData->Quality;
  UISpriteHelper::SetSprite(m_imgIcon, cfgData->Icon);
  m_imgIcon->SetActive(!cfgData->Icon.empty());
  // ShowType(Normal) below hides this text but doesn't rewrite it, so a later
  // SetTextNumState(true) brings up this very count.
  m_textNum->SetText(Format("{0}", cfgData->Num));
  // Off for everything first: only ShowEquip turns it on again, and only for equipment with a
  // suit.
  m_goSuit->SetActive(false);
  if (ItemInfo::IsEquip(m_curInfo)) {
    ShowEquip();
  } else {
    ShowLook(cfgData->Quality);
    DestroyEffectQualityKuang();
    DestroyEffectQualityDi();
  }
  ShowType(EquipItemShowType::Normal, true);
  ShowGemPinjie();
}

// Without an item the config is null too, and the overload below hides the cell.
void ComItem::RefreshData(Ref<ItemInfo> data) {
  m_curInfo = std::move(data);
  RefreshData(m_curInfo ? m_curInfo->ConfigData() : nullptr);
}

// Draws m_curInfo, not an item of the config's own, so both must be there. Show also brings back a
// cell that an earlier empty call has hidden.
void ComItem::RefreshData(Ptr<const ItemConfigData> cfgData) {
  Show(cfgData && m_curInfo);
  if (!cfgData || !m_curInfo) return;
  m_goSuit->SetActive(false);
  UISpriteHelper::SetSprite(m_imgIcon, cfgData->IconName());
  if (ItemInfo::IsEquip(m_curInfo)) {
    // Equipment carries its own quality, which may differ from one piece to the next; other items
    // take that of their config.
    m_quality = m_curInfo->EquipQuality();
    ShowEquip();
  } else {
    m_quality = cfgData->Quality();
    ShowLook(m_quality);
    DestroyEffectQualityKuang();
    DestroyEffectQualityDi();
  }
  ShowType(EquipItemShowType::Normal, true);
  ShowGemPinjie();
}

// Normal hides the number, ShowLv hides a level of 0. With a count of 0, ShowNum still shows "0",
// while ShowGemNum shows nothing. Without an item number and lock stay as they are.
void ComItem::ShowType(EquipItemShowType showType, bool isShowLock) {
  if (!m_curInfo) return;
  uint32_t count = m_curInfo->ItemNum();
  bool isShown = false;
  if (showType == EquipItemShowType::ShowLv) {
    isShown = m_curInfo->Level() != 0;
    m_textNum->SetText(G::R(20360088, m_curInfo->Level()));
  } else if (showType != EquipItemShowType::Normal) {
    isShown = showType == EquipItemShowType::ShowNum || count != 0;
    m_textNum->SetText(Format("{0}", count));
  }
  m_textNum->SetActive(isShown);
  SetLockState(isShowLock);
}

// Hiding works for gems too, and without an item, because the tests stop at isShowLock. Showing
// lights the lock only on equipment that is locked, and turns it off on other items that aren't
// gems.
void ComItem::SetLockState(bool isShowLock) {
  if (isShowLock && ItemInfo::IsGem(m_curInfo)) return;  // gems show their lock themselves
  m_goLock->SetActive(isShowLock && ItemInfo::IsEquip(m_curInfo) && m_curInfo->EquipLockState());
}

// The first kind that fits gives the grade: stone, equipment, then BaoXian. Any other item leaves
// the text empty, which also hides the grade of whatever the cell showed before.
void ComItem::ShowGemPinjie() {
  std::string grade;
  if (Ptr<const ResDef::StoneConfig> stone = m_curInfo->GetStoneConfig()) {
    grade = G::R(20220002, stone->Level);
  } else if (ItemInfo::IsEquip(m_curInfo)) {
    grade = G::R(20230019, m_curInfo->EquipPinJie());
  } else if (ItemInfo::IsBaoXian(m_curInfo)) {
    grade = G::R(20230019, m_curInfo->GetBaoXianPinJie());
  }
  m_goPinJie->SetActive(!grade.empty());
  m_textPinJie->SetText(grade);
}

void ComItem::Replace(Glow& glow, uint32_t id, Handle<Node> parent) {
  // Drawing the same quality again keeps the running effect. The id alone isn't enough: if the
  // effect is gone, it has to be made anew.
  if (id == glow.Id && glow.Effect) return glow.Effect->SetActive(true);
  DestroyUIEffect(glow.Effect);
  glow = {id, id != 0 ? CreateUIEffect(id, parent) : nullptr};
}
void ComItem::ShowEquipQualityBoxEffect(int32_t quality) {
  Replace(m_effectQualityKuang, GetQualityKuangEffectId(quality), m_tfEffect);
}
void ComItem::ShowEquipQualityDiEffect(int32_t quality) {
  Replace(m_effectQualityDi, GetQualityDiEffectId(quality), m_tfEffectDi);
}

// Starts at 0.3 of the size and swings a little past full size before it settles. False neither
// stops nor resets anything.
void ComItem::SetShowAnim(bool isActive) {
  if (!isActive) return;
  Node* node = m_imgIcon->GetNode();
  node->Scale = {0.3f, 0.3f, 1};
  Tween::Scale(node, {1, 1, 1}, 0.25f).Curve(Ease::OutBack).Start();
}

void ComItem::SetKuangEff(bool show) {
  // Goes by the quality of the last RefreshData. The test of the handle keeps a second call from
  // laying another glow on top.
  if (show && m_quality > COLOR_LAN && !m_uiEffectGo) m_uiEffectGo = CreateUIEffect(kGlow, m_tfEffect);
}

void ComItem::SetFrameState(bool isActive) {
  m_imgQualityBg->SetActive(isActive);
  m_imgFrame->SetActive(isActive);
}

int32_t ComItem::GetItemID() const { return m_curInfo ? static_cast<int32_t>(m_curInfo->ItemID()) : 0; }
