/*
 * Fills a spell icon in three ways: as a bare picture, as a slot of the line-up or as an entry in
 * a list. The Init methods store the row and flags in members, because AoShuId, RefreshRedPoint
 * and ShowSpell read them from there, and then switch the parts of the view. The red point is
 * worked out again whenever spell data or the bag changes. Taps end in a window, a tip or a
 * request through AoShuNetMgr.
 */
#include "ui/spell_item/ao_shu_item.h"

#include "config/rows/chapter.h"
#include "config/rows/skill_caster.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IAoShuUI.h"
#include "game/player/actor_helper.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/tips.h"
#include "proto/spell.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"

static AoShuDataMgr& Spells() { return AoShuData(); }

void AoShuItemWidget::RegisterEvent() {
  RefreshOn<&AoShuItemWidget::RefreshRedPoint>(IAoShuUI_Event::OnAoShuDataUpdate,
                                               IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}

uint32_t AoShuItemWidget::AoShuId() const {
  return m_aoShuBaseCfg ? static_cast<uint32_t>(m_aoShuBaseCfg->XianFaID) : 0;
}

// --- What is shown

void AoShuItemWidget::Init(Row baseCfg, float scale) {
  if (!baseCfg) return;
  m_aoShuBaseCfg = baseCfg;
  // A later data or bag event would otherwise bring a red point onto the bare picture.
  m_ignoreRedPointRefresh = true;
  SetItemScale(scale);
  SetShowMaskCheck(false);
  m_tfRedPoint->SetActive(false);
  SetInstallingActive(false);
  SetDetailsButtonActive(false);
  SetCanUnLockButtonActive(false);
  SetLockActive(false);
  SetUnLockActive(true);
  ShowSpell(false);
}

void AoShuItemWidget::Init(Ptr<const ResDef::XianFaSlotConfig> slotCfg) {
  if (!slotCfg) return;
  m_slotCfg = slotCfg;
  m_slotID = slotCfg->SlotID;
  SetShowMaskCheck(false);
  // No entry means that the slot is locked; an entry with XianFaID 0 is unlocked but free.
  Ref<net::CSXianFaSlotEntry> slot = Spells().GetUnLockAoShuSlotEntry(static_cast<uint32_t>(m_slotID));
  m_isUnLock = static_cast<bool>(slot);
  m_aoShuBaseCfg = slot && slot->XianFaID != 0
                       ? AoShuTables().GetAoShuBaseConfig(static_cast<int32_t>(slot->XianFaID))
                       : nullptr;
  RefreshRedPoint();
  bool isFilled = static_cast<bool>(m_aoShuBaseCfg);
  SetUnLockActive(isFilled);
  SetLockActive(!isFilled);
  SetDetailsButtonActive(isFilled);
  // A free and a locked slot both show the lock part, and only this sprite tells them apart.
  UISpriteHelper::SetSprite(m_imgLock, m_isUnLock ? "btn_add1" : "ty_lock1");
  if (!m_isUnLock) return BindClickEvent<&AoShuItemWidget::OnClickLocked>(this);
  // A free slot ends here, as ShowSpell reads m_aoShuBaseCfg without a check.
  if (!isFilled) return BindClickEvent<&AoShuItemWidget::OnClickNothing>(this);
  BindClickEvent<&AoShuItemWidget::OnClickInstalled>(this);
  ShowSpell(true);
}

void AoShuItemWidget::Init(Row baseCfg, bool isBindClickEvent, bool isIgnoreRedPoint, bool isNeedShowEmbattle) {
  if (!baseCfg) return;
  m_aoShuBaseCfg = baseCfg;
  // RefreshRedPoint takes a negative ID for a list entry. An icon that was a slot before would
  // otherwise get no red point.
  m_slotID = -1;
  m_isBindClickEvent = isBindClickEvent;
  m_ignoreRedPointRefresh = isIgnoreRedPoint;
  m_isUnLock = Spells().CheckAoShuIsUnLock(AoShuId());
  if (isNeedShowEmbattle) m_isEmbattle = Spells().CheckAoShuIsEmbattle(AoShuId());
  SetDetailsButtonActive(!isBindClickEvent);
  SetShowMaskCheck(false);
  SetCanUnLockButtonActive(isBindClickEvent && !m_isUnLock && Spells().CheckAoShuCanUnLock(baseCfg));
  if (isBindClickEvent) BindClickEvent<&AoShuItemWidget::OnClickItem>(this);
  // Comes after the slot ID and both flags are set, since it reads them.
  RefreshRedPoint();
  SetLockActive(!m_isUnLock);
  SetUnLockActive(true);
  SetInstallingActive(m_isEmbattle);
  ShowSpell(m_isUnLock);
}

// Needs m_aoShuBaseCfg to be set. `isUnLock` decides only about name and level; picture, quality
// and element are drawn either way.
void AoShuItemWidget::ShowSpell(bool isUnLock) {
  UISpriteHelper::SetSprite(m_imgIcon, m_aoShuBaseCfg->Icon);
  UISpriteHelper::SetSprite(m_imgIconBg, UICommonCfg::GetItemQualityImgName(m_aoShuBaseCfg->Quality));
  std::string element = UICommonCfg::GetSkillMagicTypeImgName(m_aoShuBaseCfg->AttrType);
  // An empty sprite name means that the spell has no element to show, so the badge goes.
  SetAttrActive(!element.empty());
  if (!element.empty()) UISpriteHelper::SetSprite(m_imgAttrIcon, element);
  SetLevelActive(isUnLock);
  SetNameActive(isUnLock);
  m_textName->SetText(m_aoShuBaseCfg->Name);
  m_textLv->SetText(G::R(20741008, Spells().GetUnLockAoShuEntryLevel(AoShuId())));
}

void AoShuItemWidget::SetCanUnLockButtonActive(bool isShow) {
  constexpr uint32_t kCanBeHad = 197;
  m_btnCanUnLock->SetActive(isShow);
  // The effect is made the first time the button shows and then kept, so showing it again doesn't
  // stack a second one.
  if (isShow && !m_canUnLock) m_canUnLock = CreateUIEffect(kCanBeHad, m_tfEffCanUnLock);
}

// Slots have no red point. Spells without a click of their own stand in the list for the slots: there a free slot
// counts, too.
void AoShuItemWidget::RefreshRedPoint() {
  if (m_ignoreRedPointRefresh) return;
  bool isDue = false;
  if (m_slotID < 0 && m_aoShuBaseCfg) {
    // An unlocked spell is due when it can go up a level, a locked one when it can be unlocked.
    isDue = Spells().CheckAoShuIsUnLock(AoShuId()) ? Spells().CheckAoShuCanUpLevel(m_aoShuBaseCfg)
                                                   : Spells().CheckAoShuCanUnLock(m_aoShuBaseCfg);
    // A spell that already stands in a slot doesn't count, even if another slot is free.
    bool canFight =
        !m_isBindClickEvent && Spells().CheckHasEmptySlot() && !Spells().CheckAoShuIsEmbattle(AoShuId());
    isDue = isDue || canFight;
  }
  m_tfRedPoint->SetActive(isDue);
}

// --- Taps

void AoShuItemWidget::OnClickDetailsBtn() {
  if (!m_aoShuBaseCfg) return;
  OpenWindow("AoShuDetailsUI", {m_aoShuBaseCfg->XianFaID, m_isUnLock});
}
void AoShuItemWidget::OnClickCanUnLockBtn() {
  if (!m_aoShuBaseCfg) return;
  auto needed = static_cast<uint32_t>(m_aoShuBaseCfg->ActiveItemNum);
  // The request goes out only if the bag holds enough of the item. The icon itself changes nothing
  // here.
  if (ActorHelper::CheckItemEnough(static_cast<uint32_t>(m_aoShuBaseCfg->ActiveItemID), needed, true)) {
    AoShuNetMgr::Instance().StudyAoShuReq(AoShuId());
  }
}
void AoShuItemWidget::OnClickInstalled(Handle<AoShuItemWidget>) {
  // Only the slot Init binds this handler, so m_slotID comes from a slot row and isn't -1.
  AoShuNetMgr::Instance().UnInstallAoShuReq(static_cast<uint8_t>(m_slotID));
}
void AoShuItemWidget::OnClickLocked(Handle<AoShuItemWidget>) {
  constexpr int32_t kByLevel = 1, kByChapter = 2;
  // UnlockCondition is a level or a chapter, depending on UnlockType. Other types give no tip, nor
  // does a chapter without a row.
  if (m_slotCfg->UnlockType == kByLevel) return ShowTip(20741001, m_slotCfg->UnlockCondition);
  if (m_slotCfg->UnlockType != kByChapter) return;
  auto chapter = LevelTables().GetChapterCfg(m_slotCfg->UnlockCondition);
  if (chapter) ShowTip(20741002, chapter->ChapterNum, chapter->Name);
}
