/*
 * Draws the page on which skins are put into skill slots, one plan at a time, and sends the
 * player's choices as requests. FashionSkillPage owns the state the rest depends on, m_slot: the
 * type, the plan in use and the selected slot, with 0 for none. A pick reaches SelectSlot directly
 * from the page's own slots, or through an event from the overview, and swaps the overview for the
 * chooser. Wearing, removing and changing plans alter nothing on the spot; the page redraws when
 * the events arrive. The widgets use the current player unchecked, so the page checks first.
 */
#include "features/role/skins/skill_plans.h"

#include "base/format.h"
#include "base/number.h"
#include "config/rows/build.h"
#include "features/role/skins/skin_gains.h"
#include "game/event/ICommUI.h"
#include "game/event/IFashionUI.h"
#include "game/player/current_player.h"
#include "game/player/skins/fashion_net_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/fashion.h"
#include "ui/effect/replay.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"

using ResDef::FashionType;
using Skin = Ref<FashionInfo>;

namespace {
// The plan plays no part here: a slot has the same places in every plan, and only their contents
// differ.
const RowList<ResDef::FashionSlotConfig>& PlacesOf(const SkinSlot& slot) {
  return FashionTables().GetSubSlotCfgListBySlotID(slot.Id, slot.Type);
}
bool IsOpen(const ResDef::FashionSlotConfig& place) {
  // Reaching the level is enough: a place with 10 opens at level 10.
  return static_cast<int64_t>(CurPlayer()->Level()) >= place.UnlockParam;
}
// The skin at that place of the slot; none when the place is free.
Skin SkinAt(const ResDef::FashionSlotConfig& place, const SkinSlot& slot) {
  auto entry = CurPlayer()->FashionData->GetFashionSlotEntry(slot.Id, place.SlotSubID, slot.Type, slot.Plan);
  // A missing entry and an entry with id 0 both mean that the place is free.
  return entry && entry->FashionID != 0
             ? CurPlayer()->FashionData->GetFashionInfoByID(static_cast<uint32_t>(entry->FashionID))
             : nullptr;
}
// Gives 0 when the skin has no row, the same number SetValue uses for a slot without a skin.
int32_t ElementOf(const FashionInfo& skin) {
  Ptr<const ResDef::FashionConfig> row = skin.FashionCfgData.FashionConfig;
  return row ? static_cast<int32_t>(row->MagicType) : 0;
}

// A mark for each place of the slot; those that aren't open yet are hidden.
void ShowPlaces(UIWindowBase& owner, std::vector<Handle<SkillSubSlotItem>>& marks, Handle<Node> row,
                Item<SkillSubSlotItemView> mark, const SkinSlot& slot) {
  const auto& places = PlacesOf(slot);
  owner.ShowAll(marks, places, row, mark, [&](auto& item, auto& place) {
    const bool isTaken = SkinAt(*place, slot) != nullptr;
    item.Show(IsOpen(*place));
    item.m_goSlotOccupied->SetActive(isTaken);
    item.m_goSlotEmpty->SetActive(!isTaken);
  });
}
}  // namespace

// --- a slot

void SkillSlotItem::BindMemberProperty() { m_skill = CreateWidget<SkillItem>(m_itemSkill); }
void SkillSlotItem::RegisterEvent() {
  AddUIEvent<&SkillSlotItem::OnEquipped>(IFashionUI_Event::OnEquipFashionSkillSuccess);
}

// Shows the first skin that is in the slot.
void SkillSlotItem::SetValue(const SkinSlot& slot, bool isSelectable) {
  // Slot and flag are kept for OnEquipped, which runs later. The page passes true for
  // isSelectable, the overview false; the order number, the red point and the effect belong to
  // selectable slots only.
  m_slot = slot;
  m_isSelectable = isSelectable;
  m_textSlot->SetText(Format("{0}", slot.Id));
  m_goSlotOrder->SetActive(isSelectable);
  ShowPlaces(*this, m_places, m_rectSubSlot, m_itemSubSlot, slot);
  Skin first;
  for (Ptr<const ResDef::FashionSlotConfig> place : PlacesOf(slot)) {
    // The test for an empty first keeps the earliest skin found; later places don't replace it.
    if (!first) first = SkinAt(*place, slot);
  }
  m_goEmpty->SetActive(!first);
  m_goOccupied->SetActive(static_cast<bool>(first));
  // Must be set before ShowSkin, which picks the icon from m_magicType.
  m_magicType = first ? ElementOf(*first) : 0;
  if (first) ShowSkin(*first);
  m_goRedPoint->SetActive(isSelectable &&
                          CurPlayer()->FashionData->CheckSlotNeedRedPoint(slot.Id, slot.Type, slot.Plan));
}
// Shows the skin and its element, which all skins of a slot share.
void SkillSlotItem::ShowSkin(const FashionInfo& skin) {
  auto build = SkillOf(skin.FashionCfgData.FashionUpStarConfig);
  if (build)
    m_skill->Init(UICommonCfg::GetFashionAttrTypImgName(m_magicType), build->ShowQuality, skin.IsActive(), false);
}
void SkillSlotItem::OnEquipped(uint32_t, int32_t slotID) {
  // Each slot item hears the event, so each has to check whether its own slot is meant. The flag
  // keeps the copies in the overview from playing the effect too.
  if (m_isSelectable && slotID == m_slot.Id) Replay(m_effect, EffectFashionSkillEquip, m_goEffChangeSkill);
}

void SkillSlotToggleItem::InitItem(uint32_t planID, bool isUsed) {
  constexpr int32_t kPlan = 21960019;
  // Both labels get the same text, because either may be the one that is shown. PlanID is kept for
  // the page's OnClickPlanToggle.
  PlanID = planID;
  for (Handle<Text> text : {m_textSelect, m_textUnselect}) text->SetText(G::R(kPlan, planID));
  m_goSelect->SetActive(isUsed);
  m_goUnselect->SetActive(!isUsed);
}

// --- all slots

void SkillSlotDetailItem::InitItem(const ResDef::FashionSlotConfig& place, const SkinSlot& slot,
                                   int32_t magicType) {
  constexpr int32_t kNoneYet = 21002019, kFromLevel = 21001050;
  Skin skin = SkinAt(place, slot);
  m_goOccupied->SetActive(static_cast<bool>(skin));
  m_goEmpty->SetActive(!skin);
  // Locked is independent of the two states above: a closed place without a skin is both empty and
  // locked, and its text then names the level that opens it.
  m_goLocked->SetActive(!IsOpen(place));
  m_textZanWu->SetText(IsOpen(place) ? G::R(kNoneYet, UICommonCfg::GetMagicDescName(magicType))
                                     : G::R(kFromLevel, place.UnlockParam));
  if (!skin) return;
  auto build = SkillOf(skin->FashionCfgData.FashionUpStarConfig);
  m_textSkillDesc->SetText(build ? Format(build->Desc, build->DescVal) : "");
  // Made only when a skin first needs it, then kept at half size and filled again by later calls.
  if (!m_skill) {
    constexpr float kSmall = 0.5f;
    m_skill = CreateWidgetByType<SkillItem>(m_tfSkill);
    m_skill->m_go->Scale = {kSmall, kSmall, 1};
  }
  if (build) m_skill->Init(build, true, false, true);
}

void SlotOverviewItem::InitItem(const SkinSlot& slot) {
  constexpr int32_t kSlot = 21002018;
  constexpr size_t kDetails = 3;
  constexpr float kHeight = 274, kEmptyHeight = 216;
  m_slot = slot;
  BindClickEvent<&SlotOverviewItem::OnClick>(this);
  m_textCaoWei->SetText(G::R(kSlot, slot.Id));
  // The icon and its link to Select are made once; later calls only give it a new slot.
  if (!m_icon) {
    m_icon = CreateWidgetByType<SkillSlotItem>(m_tfSkillIcon);
    m_icon->OnPick = Delegate<void(int32_t)>::Of<&SlotOverviewItem::Select>(this);
  }
  m_icon->SetValue(slot, false);
  // Reads what SetValue has just set, so it has to come after it. Both tests are needed: a skin
  // without an element also gives 0, but then the icon's empty mark is off.
  const bool isEmpty = m_icon->MagicType() == 0 && m_icon->m_goEmpty->ActiveSelf();
  m_goItem->SetActive(!isEmpty);
  m_goZanWu->SetActive(isEmpty);
  m_go->GetRect()->SizeDelta.y = isEmpty ? kEmptyHeight : kHeight;
  const auto& places = PlacesOf(slot);
  // Shows three places at most: a slot with 5 gets 3 details, one with 2 gets 2. The smaller
  // number also keeps places[i] within the list.
  AdjustIconNum(m_details, static_cast<int32_t>(std::min(places.size(), kDetails)), m_tfSkillRect, m_itemDetail);
  for (size_t i = 0; i < m_details.size(); ++i) m_details[i]->InitItem(*places[i], slot, m_icon->MagicType());
}
// The number passed in is ignored, since m_slot already knows its id. The event goes to
// FashionSkillPage::OnSelectSlot, so the overview needs no link to the page.
void SlotOverviewItem::Select(int32_t) const {
  GameEvent::Get<IFashionUI>().OnSelectFashionSkillSlotChange(m_slot.Type, m_slot.Id);
}

void SlotOverviewSkillWidget::InitWidget(FashionType type, uint32_t planID) {
  const List<int32_t> slots = FashionTables().GetSlotIDListByFashionType(type);
  ShowAll(m_slots, slots, m_tfSlotContent, m_itemSlot, [&](auto& item, auto& slot) {
    // The values are given by position: type, plan, slot id. Plan and id are both numbers, so
    // mixing them up is easy to miss.
    item.InitItem({type, planID, slot});
  });
}

// --- one slot

void SlotChooseSkillItem::BindMemberProperty() {
  m_skill = CreateWidget<SkillItem>(m_itemSkill);
  m_element = CreateWidget<PlantAttrTypeItem>(m_itemElement);
}
void SlotChooseSkillItem::InitItem(const Skin& skin, const SkinSlot& slot) {
  // Skin and slot are kept for the two buttons, whose requests are built from them.
  m_skin = skin;
  m_slot = slot;
  const uint32_t id = skin->FashionID();
  auto build = SkillOf(skin->FashionCfgData.FashionUpStarConfig);
  m_skill->Show(static_cast<bool>(build));
  if (build) m_skill->Init(build, true, false, skin->IsActive());
  m_textSkillDesc->SetText(build ? Format(build->Desc, build->DescVal) : "");
  m_element->ShowElement(ElementOf(*skin));
  // Exactly one of the two buttons is shown, depending on whether the skin is in this slot under
  // this plan. The same skin in another slot still offers to be worn here.
  const bool isHere = CurPlayer()->FashionData->CheckFashionIDIsEquipInSlot(slot.Id, id, slot.Type, slot.Plan);
  m_btnWear->SetActive(!isHere);
  m_btnUnwear->SetActive(isHere);
  m_goRedPoint->SetActive(
      !isHere && CurPlayer()->FashionData->CheckFashionSkillNeedRedPoint(id, slot.Id, slot.Type, slot.Plan));
  m_goNew->SetActive(CurPlayer()->FashionData->NewUnlockFashionIdList.Contains(id));
}
void SlotChooseSkillItem::OnClickWearBtn() {
  // Only sends the request. The buttons change places when the page hears of the success and fills
  // the rows again.
  FashionNetMgr::Instance().EquipFashionBuildReq(m_slot.Id, m_slot.Type, m_skin->FashionID(), m_slot.Plan);
}
void SlotChooseSkillItem::OnClickUnwearBtn() {
  FashionNetMgr::Instance().RemoveFashionBuildReq(m_slot.Id, m_slot.Type, m_skin->FashionID(), m_slot.Plan);
}

void SlotChooseSkillWidget::BindMemberProperty() {
  m_skills = CreateWidget<UILoopListViewWidget<SlotChooseSkillItem>>(m_scrollSkills->GetNode());
}
// Lists first the skins that are in the slot, then those of their element.
void SlotChooseSkillWidget::InitWidget(const SkinSlot& slot) {
  constexpr int32_t kSlot = 21002017;
  m_textSlotOrder->SetText(G::R(kSlot, slot.Id));
  ShowPlaces(*this, m_places, m_rectSubSlot, m_itemSubSlot, slot);
  PlayerFashionData::Skins skins;
  for (const auto& entry : CurPlayer()->FashionData->GetPlanSlotEntryListByType(slot.Type, slot.Plan, slot.Id)) {
    Skin skin = entry->FashionID != 0
                    ? CurPlayer()->FashionData->GetFashionInfoByID(static_cast<uint32_t>(entry->FashionID))
                    : nullptr;
    // Free places add nothing, so the list starts with real skins only.
    if (skin) skins.push_back(skin);
  }
  PlayerFashionData::Skins others = CurPlayer()->FashionData->GetAllCanEquipFashionInfo(slot.Plan, slot.Type);
  // An empty slot has no element yet, so the other skins then keep the order they came in.
  if (!skins.empty()) {
    // Stable, so the order within each group survives. With element 1 in the slot, others of
    // elements 2, 1, 2, 1 become 1, 1, 2, 2, each pair in its old order.
    std::stable_partition(others.begin(), others.end(), [element = ElementOf(*skins[0])](const Skin& skin) {
      return ElementOf(*skin) == element;
    });
  }
  for (const Skin& skin : others) skins.push_back(skin);
  // Has to be read before the list is moved away in the next step.
  m_goNothing->SetActive(skins.empty());
  m_skills->ShowAll(std::move(skins),
                    [slot](SlotChooseSkillItem& row, const Skin& skin) { row.InitItem(skin, slot); });
  m_skills->LoopRectView->ResetListView();
}
void SlotChooseSkillWidget::OnClickCloseSelectRootBtn() {
  // The chooser doesn't hide itself; the page listens for this event and decides what to show.
  GameEvent::Get<IFashionUI>().CloseSlotChooseSkillWidget();
}

// --- the page

void FashionSkillPage::BindMemberProperty() {
  m_overview = CreateWidget<SlotOverviewSkillWidget>(m_itemNoSelectRoot);
  m_chooser = CreateWidget<SlotChooseSkillWidget>(m_itemSelectRoot);
}
void FashionSkillPage::RegisterEvent() {
  using Event = IFashionUI_Event;
  RefreshOn<&FashionSkillPage::RefreshPage>(Event::UpdateFashionData, Event::OnEquipFashionSkillSuccess);
  AddUIEvent<&FashionSkillPage::OnSelectSlot>(Event::OnSelectFashionSkillSlotChange);
  AddUIEvent<&FashionSkillPage::OnPlanChange>(Event::ChangeFashionSkillPlanSuccessResult);
  AddUIEvent<&FashionSkillPage::OnCloseChooser>(Event::CloseSlotChooseSkillWidget);
}
void FashionSkillPage::OnPageShowed(int32_t, int32_t) {
  // Showing the page starts afresh and drops the earlier selection. The type has to be set first,
  // because RefreshPage looks up the plan by it.
  m_slot = {.Type = ShareData1<FashionType>()};
  RefreshPage();
}

void FashionSkillPage::RefreshPage() {
  if (!CurPlayer()) return;
  // Comes before the three steps below, which all draw by this plan. The selected slot is left
  // alone, so a refresh doesn't close the chooser.
  m_slot.Plan = CurPlayer()->FashionData->GetUsingPlanIDByFashionType(m_slot.Type);
  ShowPlans();
  ShowSlots();
  ShowSelected();
}
void FashionSkillPage::ShowPlans() {
  const PlayerFashionData::Plans& plans = CurPlayer()->FashionData->GetSkillPlanListByFashionType(m_slot.Type);
  ShowAll(m_plans, plans, m_rectToggleRoot, m_itemToggleSlot, [&](SkillSlotToggleItem& slot, auto& plan) {
    slot.InitItem(plan->PlanID, plan->PlanID == m_slot.Plan);
    slot.BindClickEvent<&FashionSkillPage::OnClickPlanToggle>(this);
  });
}
void FashionSkillPage::ShowSlots() {
  const List<int32_t> slots = FashionTables().GetSlotIDListByFashionType(m_slot.Type);
  ShowAll(m_slots, slots, m_tfSlotPosRoot, m_itemSlot, [&](auto& item, auto& slot) {
    // Filled by position as type, plan and slot id. The slot's items are marked from m_slot.Id
    // right after, so the selection survives a refresh.
    item.SetValue({m_slot.Type, m_slot.Plan, slot}, true);
    item.SetSelectState(m_slot.Id);
    item.OnPick = Delegate<void(int32_t)>::Of<&FashionSkillPage::SelectSlot>(this);
  });
}
void FashionSkillPage::ShowSelected() {
  m_overview->Show(m_slot.Id == 0);
  m_chooser->Show(m_slot.Id != 0);
  // Only the widget that is shown gets filled; the other one is filled when its turn comes.
  m_slot.Id == 0 ? m_overview->InitWidget(m_slot.Type, m_slot.Plan) : m_chooser->InitWidget(m_slot);
}

void FashionSkillPage::SelectSlot(int32_t slotID) {
  // Stores the new id and compares the old one in a single step, so picking the selected slot
  // again redraws nothing. Without a player the test ends early and the id stays as it was. An id
  // of 0 brings the overview back.
  if (!CurPlayer() || std::exchange(m_slot.Id, slotID) == slotID) return;
  for (Handle<SkillSlotItem> slot : m_slots) slot->SetSelectState(slotID);
  ShowSelected();
}
void FashionSkillPage::OnSelectSlot(FashionType type, int32_t slotID) {
  // The event carries its type because it isn't addressed to one page; a pick for another type is
  // ignored.
  if (type == m_slot.Type) SelectSlot(slotID);
}
void FashionSkillPage::OnClickPlanToggle(Handle<SkillSlotToggleItem> plan) {
  // A click on the plan in use sends nothing. For another plan m_slot.Plan stays as it is until
  // OnPlanChange.
  if (plan->PlanID != m_slot.Plan) FashionNetMgr::Instance().ChangeFashionSkillPlanReq(plan->PlanID, m_slot.Type);
}
// Only the plan is marked now; its skins follow in an event of their own.
void FashionSkillPage::OnPlanChange(FashionType type, uint32_t planID) {
  if (type != m_slot.Type || !CurPlayer()) return;
  m_slot.Plan = planID;
  // Redraws only the overview or the chooser. The toggles and slots wait for RefreshPage, which
  // reads the plan from the player's data again.
  ShowSelected();
}

void FashionSkillPage::OnClickRuleBtn() {
  // Clothes have their own title and rules; every other type shares the second pair of texts.
  const bool areClothes = m_slot.Type == FashionType::ClothFashionType;
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(areClothes ? 20440007 : 20440003),
                                                    G::R(areClothes ? 20440008 : 20440004));
}
void FashionSkillPage::OnClickAttrInfoBtn() {
  const bool areClothes = m_slot.Type == FashionType::ClothFashionType;
  // The window is found by its name, so the compiler won't notice if that changes. The receiver
  // gets the flag for clothes first, then the number of the type.
  OpenWindow("GunAttrDetailUI", {areClothes, ToInt(m_slot.Type)});
}
