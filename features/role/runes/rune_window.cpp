// The window of runes: the slots of one element at a time, and the ways to all else about runes.
#include "config/rows/chapter.h"
#include "config/rows/rune.h"
#include "core/time/game_time.h"
#include "features/role/runes/element_tabs.h"
#include "features/role/runes/rune_bag.h"
#include "features/role/runes/rune_collection.h"
#include "features/role/runes/rune_plans.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuWenUI.h"
#include "game/event/ILevelUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/runes/fu_wen_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/tips.h"
#include "proto/rune.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using Slot = Ptr<const ResDef::FuWenSlotConfig>;

// --- a slot

struct FuWenSlotItem : Bound<FuWenSlotItem, FuWenSlotItemView, UIEventItem<FuWenSlotItem>> {
  void BindMemberProperty() override;
  void OnUpdate() override;
  void Init(Slot slot, bool fromSvr);  // `fromSvr`: the server has told it, and a change is shown

  void OnTap(Handle<FuWenSlotItem>);

 private:
  void ShowRune();
  void ShowEmpty();
  void ShowChange(uint32_t before);
  void AddEffect(int32_t pathText, uint32_t rune, Handle<Node> place, float scale);
  void RemoveEffects();
  bool HasRuneInBag() const;

  Slot m_slot;
  uint32_t m_rune = 0;  // 0: the slot is empty
  Handle<RewardItem> m_icon;
  std::vector<Handle<UIEffectGo>> m_effects;
  double m_effectsEnd = 0;
};

void FuWenSlotItem::BindMemberProperty() {
  m_icon = CreateWidget<RewardItem>(m_itemReward);
  BindClickEvent<&FuWenSlotItem::OnTap>(this);
}

void FuWenSlotItem::Init(Slot slot, bool fromSvr) {
  Ref<net::CSFuWenSlotEntry> entry = FuWenData().GetSlotEntry(slot->SlotID);
  const bool isSame = m_slot == slot;
  const uint32_t before = std::exchange(m_rune, entry ? entry->FuWenID : 0);
  m_slot = slot;
  if (fromSvr && isSame && before != m_rune) {
    ShowChange(before);
  } else if (!isSame) {
    RemoveEffects();
  }
  m_go->SetPosition({slot->SlotPosX, slot->SlotPosY, 0});
  m_go->Scale = Vec3(1, 1, 1) * slot->SlotScale;
  UISpriteHelper::SetSprite(m_imgSlotBg, slot->SlotIcon);
  m_icon->Show(m_rune != 0);
  m_imgSlot->SetActive(m_rune == 0);
  m_rune != 0 ? ShowRune() : ShowEmpty();
}

void FuWenSlotItem::ShowRune() {
  m_icon->InitItem(m_rune, 1, BootyItemType::BOOTY_ITEM_TYPE_FU_WEN, false);
  m_icon->SetFrameState(false);
  if (m_slot->SlotScale != 0) m_icon->m_go->Scale = Vec3(1, 1, 1) * (m_slot->SlotFuWenScale / m_slot->SlotScale);
}
void FuWenSlotItem::ShowEmpty() {
  UISpriteHelper::SetSprite(m_imgSlot, FuWenDataMgr::IsLock(m_slot) ? "ty_lock1" : "btn_add1", true);
  if (m_slot->SlotScale != 0) m_imgSlot->GetNode()->Scale = Vec3(1, 1, 1) * (1 / m_slot->SlotScale);
}

void FuWenSlotItem::ShowChange(uint32_t before) {
  constexpr int32_t kLeaves = 20754006, kRises = 20754007, kLands = 20754008, kSound = 282;
  constexpr float kSeconds = 5;
  RemoveEffects();
  if (m_rune == 0) {
    AddEffect(kLeaves, before, m_tfEffDown, m_slot->UnloadEffScale);
  } else {
    AddEffect(kLands, m_rune, m_tfEffDown, m_slot->InlayBottomEffScale);
    AddEffect(kRises, m_rune, m_tfEffUp, m_slot->InlayUpEffScale);
  }
  if (m_effects.empty()) return;
  m_effectsEnd = GameTime::time + kSeconds;
  UIButton::PlaySound(kSound);
}
// Adds an effect in the colour of the rune's quality; the highest quality has none.
void FuWenSlotItem::AddEffect(int32_t pathText, uint32_t rune, Handle<Node> place, float scale) {
  constexpr int32_t kColours = 20754008, kLast = 6;
  auto row = FuWenTables().GetFuWenBaseCfg(rune);
  std::string colour = row && row->Quality <= kLast ? G::R(kColours + row->Quality) : "";
  if (colour.empty()) return;
  Handle<UIEffectGo> effect = CreateUIEffect(G::R(pathText, colour, m_slot->EffIndex), place);
  if (!effect) return;
  effect->m_GoObj()->Scale = Vec3(1, 1, 1) * scale;
  m_effects.push_back(effect);
}
void FuWenSlotItem::RemoveEffects() {
  for (Handle<UIEffectGo> effect : m_effects) DestroyUIEffect(effect);
  m_effects.clear();
}
void FuWenSlotItem::OnUpdate() {
  if (!m_effects.empty() && m_effectsEnd <= GameTime::time) RemoveEffects();
}

void FuWenSlotItem::OnTap(Handle<FuWenSlotItem>) {
  FuWenDataMgr::Lock lock = FuWenDataMgr::LockOf(*m_slot);
  if (lock.IsLocked) {
    auto chapter = lock.IsChapterLock ? LevelTables().GetChapterCfg(m_slot->ChapterLimit) : nullptr;
    if (chapter) return ShowTip(21001113, chapter->ChapterGroupID, chapter->ChapterNum, chapter->Name);
    if (lock.IsLevelLimit && !lock.IsChapterLock) ShowTip(21001115);
  } else if (m_rune != 0) {
    ShowRuneTip({.Scene = FuWenTipScene::SlotEquiped, .FuWenID = m_rune, .SlotID = m_slot->SlotID});
  } else if (HasRuneInBag()) {
    GameEvent::Get<IFuWenUI>().ShowFuWenBag({FuWenBagScene::Equip, m_slot->MagicType, m_slot->SlotID, 0});
  } else {
    Features().ShowItemSources(static_cast<uint32_t>(m_slot->SlotExhibitItemID), 0, {});
  }
}
bool FuWenSlotItem::HasRuneInBag() const {
  if (!CurPlayer()) return false;
  const auto runes = CurPlayer()->EquipData->GetTargetMagicFuWenItems(m_slot->MagicType);
  return std::any_of(runes.begin(), runes.end(), [this](const Ref<ItemInfo>& rune) {
    return rune->ConfigData()->FuWenBaseCfg()->FuWenType == m_slot->FuWenType;
  });
}

// --- the window

struct FuWenUI : Bound<FuWenUI, FuWenUIView, UIWindow> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void RefreshPage(uint32_t page, bool fromSvr);

  void OnClickRuleBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(20754022), G::R(20754023)); }
  void OnClickAttrrBtn() { UISys::Mgr().ShowWindowAsync<FuWenPropertyUI>(); }
  void OnClickTuJianBtn() { UISys::Mgr().ShowWindowAsync<FuWenTuJianUI>(); }
  void OnClickResonanceBtn() { UISys::Mgr().ShowWindowAsync<FuWenResonanceUI>(); }
  void OnClickComposeBtn() { UISys::Mgr().ShowWindowAsync<FuWenOneClickComUI>(); }
  void OnClickBagBtn() {
    UISys::Mgr().ShowWindowAsync<FuWenOneClickComUI>(
        [](Handle<FuWenOneClickComUI> window) { window->ShowTab(net::ComposeFuWenType::Bag); });
  }
  void OnClickOneKeyEquipBtn();

 private:
  void OnPickPage(uint32_t page) { RefreshPage(page, false); }
  void OnSlots();
  void RefreshRed();
  void OnShowBag(ShowFuWenBagParam param) { m_bag->Init(param); }

  uint32_t m_curPage = 0;
  Handle<RuneElementTabs> m_tabs;
  std::vector<Handle<FuWenSlotItem>> m_slots;
  Handle<FuWenEquipSolutionWidget> m_bag;
};

void FuWenUI::BindMemberProperty() {
  SetFit(m_rectContainer, true);
  m_tabs = CreateWidget<RuneElementTabs>(m_itemTabs);
  m_bag = CreateWidget<FuWenEquipSolutionWidget>(m_itemBag, false);
}
void FuWenUI::RegisterEvent() {
  AddUIEvent<&FuWenUI::OnShowBag>(IFuWenUI_Event::ShowFuWenBag);
  AddUIEvent<&FuWenUI::OnSlots>(IFuWenUI_Event::OnSlotDataUpdate);
  RefreshOn<&FuWenUI::RefreshRed>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  RefreshOnMoney<&FuWenUI::RefreshRed>();
}
void FuWenUI::OnCreate() {
  m_tabs->Init(Delegate<void(uint32_t)>::Of<&FuWenUI::OnPickPage>(this));
  RefreshRed();
}
void FuWenUI::OnAsked(const std::vector<int32_t>& numbers) {
  constexpr int32_t kPhysical = 1;
  m_bag->CloseBag();
  RefreshPage(static_cast<uint32_t>(numbers.empty() ? kPhysical : numbers[0]), false);
}

void FuWenUI::RefreshPage(uint32_t page, bool fromSvr) {
  m_curPage = page;
  m_tabs->Select(page);
  auto row = FuWenTables().GetFuWenPageShowCfg(page);
  if (!row) return;
  UISpriteHelper::SetSprite(m_imgBg, row->PageBg);
  const auto& slots = FuWenTables().GetSlotConfigList(page);
  ShowAll(m_slots, slots, m_tfSlotParent, m_itemFuWenSlot,
          [&](auto& item, auto& slot) { item.Init(slot, fromSvr); });
  RefreshRed();
}
void FuWenUI::OnSlots() { RefreshPage(m_curPage, true); }

void FuWenUI::RefreshRed() {
  if (!CurPlayer()) return;
  m_tfComRedPoint->SetActive(CurPlayer()->EquipData->CheckFuWenCanCompose());
  m_tfResRedPoint->SetActive(FuWenData().CheckResonanceRed());
  m_tfOneKeyRedPoint->SetActive(FuWenData().CanInlay(m_curPage));
  m_tabs->ShowRed([](uint32_t page) { return FuWenData().CanInlay(page); });
}

void FuWenUI::OnClickOneKeyEquipBtn() {
  if (!CurPlayer()) return;
  List<RuneSlot> slots;
  for (Slot slot : FuWenTables().GetSlotConfigList(m_curPage)) {
    Ref<net::CSFuWenSlotEntry> entry = FuWenData().GetSlotEntry(slot->SlotID);
    slots.push_back({slot->SlotID, slot->FuWenType, FuWenDataMgr::IsLock(slot), entry ? entry->FuWenID : 0});
  }
  auto moves = PlanInlays(slots, CurPlayer()->EquipData->GetTargetMagicFuWenItems(m_curPage));
  if (!moves.empty()) return FuWenNetMgr::Instance().FuWenInlayOneKeyReq(moves);
  if (std::any_of(slots.begin(), slots.end(), [](auto& slot) { return slot.FuWenID == 0; })) ShowTip(21001117);
}

void InGame_runes() {
  using Actor = IActorLogicEvent_Event;
  RegisterWindows<FuWenUI, FuWenDetailTipsUI, FuWenXiLian, FuWenPropertyUI, FuWenResonanceUI, FuWenTuJianUI,
                  FuWenOneClickComUI>();
  AddRedPoint(
      ResDef::FuncType::FUNC_TYPE_FU_WEN,
      [] { return CurPlayer() && CurPlayer()->EquipData->CheckFuWenRedPoint(); }, IFuWenUI_Event::OnSlotDataUpdate,
      Actor::OnMainPlayerBagDataChange, Actor::OnMainPlayerCurrencyChange, Actor::OnPlayerOtherCurrencyChange,
      Actor::OnMainPlayerLevelChange, ILevelUI_Event::OnChapterDataChange);
}
