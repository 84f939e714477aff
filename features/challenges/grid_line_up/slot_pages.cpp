#include "config/rows/function.h"
#include "config/rows/pet.h"
#include "config/rows/skill_caster.h"
#include "engine/motion/tween.h"
#include "features/challenges/grid_line_up/grid_pages.h"
#include "game/event/IPlantUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/text/tips.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

static int32_t Taken(const BattleFightPlanData::Slots& slots) {
  return static_cast<int32_t>(std::ranges::count_if(slots, [](const auto& slot) { return slot.Value != 0; }));
}

void GridSlotPage::RegisterEvent() {
  AddUIEvent<&GridSlotPage::RefreshGridFightPlan>(IPlantUI_Event::RefreshGridFightPlan);
}
void GridSlotPage::RefreshGridFightPlan(BattleFightPlanType type) {
  if (m_owner && type == Plan().PlanType) RefreshUI();
}
void GridSlotPage::OnInitData() {
  m_owner = ShareData1<Handle<GridEmbattleWidget>>();
  RefreshUI();
}
void GridSlotPage::Toggle(const BattleFightPlanData::Slot& slot, uint32_t id, Slots& slots, int32_t noSlotText) {
  if (!slot.IsOpen) return UISys::Mgr().ShowErrTips(G::R(noSlotText));
  slots[slot.Id] = slot.IsIn ? 0 : id;
}
void GridSlotPage::ShowCount(Handle<Text> text, const Slots& slots, int32_t most) {
  text->SetText(G::R(21150161, Taken(slots), most));
}

// --- spells

void PvpEbAoShuPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<AoShuItemGroup>>(m_scrollPlant->GetNode());
}

void PvpEbAoShuPage::RefreshUI() {
  AoShuDataMgr& mine = AoShuData();
  auto spells = AoShuTables().GetUnLockAoShuBaseConfigByIds(mine.GetAllUnLockAoShuEntryIDs());
  std::ranges::sort(spells, [&](auto a, auto b) { return mine.SortEmbattlePageAoShu(a, b); });
  m_goEmpty->SetActive(spells.empty());
  ShowGrid(*m_list, std::move(spells), 4,
           [this](AoShuItemWidget& item, Ptr<const ResDef::XianFaBaseConfig> spell) {
             item.Init(spell, false, true, false);
             item.SetShowMaskCheck(Plan().GetACanInPlanAoshuSlotId(item.AoShuId()).IsIn);
             item.BindClickEvent<&PvpEbAoShuPage::OnEmbattleAoshuInSlot>(this);
           });
  ShowCount(m_textInPlanAoShuCnt, Plan().InPvpPlanAoShuId, BattleFightPlanData::MAX_EMBATTLE_AOSHU());
}
void PvpEbAoShuPage::OnEmbattleAoshuInSlot(Handle<AoShuItemWidget> item) {
  const uint32_t spell = item->AoShuId();
  Toggle(Plan().GetACanInPlanAoshuSlotId(spell), spell, Plan().InPvpPlanAoShuId, 21150162);
  m_owner->RefreshAoshuSlotInfo();
  RefreshUI();
}
void PvpEbAoShuPage::OnClickSavePlanBtn() {
  Plan().OnPvpEmbattleAoshuSaveReq();
  GameEvent::Get<IPvpUI>().NotifyPvpDuelEmbattleChange();
}
void PvpEbAoShuPage::OnClickDownAllBtn() {
  Plan().DownAllInPlanAoshu();
  m_owner->RefreshAoshuSlotInfo();
  RefreshUI();
}

// --- pets

void PvpEbPetPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<PetCardGroup>>(m_scrollPet->GetNode());
}
void PvpEbPetPage::RefreshUI() {
  constexpr int32_t kMost = 2;
  const bool isDuel = Plan().PlanType == BattleFightPlanType::PVP;
  m_btnSavePlan->SetActive(isDuel);
  m_goRoom->SetActive(!isDuel);
  auto pets = PetDataMgr::Instance().GetActivePetDataList();
  m_goEmpty->SetActive(pets.empty());
  ShowGrid(*m_list, std::move(pets), 4, [this](PetCardItem& card, const Ref<PetData>& pet) {
    card.Init(pet);
    card.SetShowMaskCheck(Plan().GetACanInPlanPetSlotId(pet->PetId).IsIn);
    card.BindClickEvent<&PvpEbPetPage::OnPetCardItemClick>(this);
  });
  ShowCount(m_textInPlanPetCnt, Plan().InPvpPlanPetId, kMost);
}
void PvpEbPetPage::OnPetCardItemClick(Handle<PetCardItem> card) {
  const uint32_t pet = card->CurPetID();
  Toggle(Plan().GetACanInPlanPetSlotId(pet), pet, Plan().InPvpPlanPetId, 21210128);
  m_owner->RefresPetSlotInfo();
  RefreshUI();
}
void PvpEbPetPage::OnClickSavePlanBtn() {
  Plan().OnPvpEmbattlePetSaveReq();
  GameEvent::Get<IPvpUI>().NotifyPvpDuelEmbattleChange();
}
void PvpEbPetPage::OnClickDownAllBtn() {
  Plan().DownAllInPlanPet();
  m_owner->RefresPetSlotInfo();
  RefreshUI();
}

// --- the slots above the board

void PvpEbAoShuSlot::BindMemberProperty() {
  m_item = CreateWidgetByPrefab<AoShuSkillItem>(m_itemAoshu, m_tfAoshuNode);
  m_item->BindClickEvent<&PvpEbAoShuSlot::OnAoshuSkillItemClick>(this);
  m_effect = CreateUIEffect(EffPVPAoshuEmbattleItem, m_tfEffect);
  m_tfEffect->SetActive(false);
}
void PvpEbAoShuSlot::Init(Ptr<const ResDef::XianFaSlotConfig> slotCfg, const Ref<BattleFightPlanData>& plan) {
  m_slot = slotCfg;
  m_plan = plan;
  m_spell = m_plan->InPvpPlanAoShuId.Get(static_cast<uint8_t>(m_slot->SlotID));  // it glows for new ones
  RefreshUI();
}
void PvpEbAoShuSlot::RefreshUI() {
  constexpr float kGlows = 0.6f;
  // Until spells are open, there is no page to choose them from.
  const bool isOpen = FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_AO_SHU) &&
                      AoShuData().CheckSlotIsUnLock(static_cast<uint32_t>(m_slot->SlotID));
  const uint32_t spell = isOpen ? m_plan->InPvpPlanAoShuId.Get(static_cast<uint8_t>(m_slot->SlotID)) : 0;
  m_goLockImg->SetActive(!isOpen);
  m_goAddImg->SetActive(isOpen && spell == 0);
  m_tfAoshuNode->SetActive(spell != 0);
  if (spell != 0) m_item->Init(static_cast<int32_t>(spell));
  if (std::exchange(m_spell, spell) == spell) return;
  m_tfEffect->SetActive(false);  // begins anew
  m_tfEffect->SetActive(spell != 0);
  const auto hide = Delegate<void()>::Fn(this, [this, spell] {
    if (m_spell == spell) m_tfEffect->SetActive(false);
  });
  Tween::Value(m_tfEffect.Get(), 0, 1, kGlows, {}).Unscaled().Done(hide).Start();
}
void PvpEbAoShuSlot::OnAoshuSkillItemClick(Handle<AoShuSkillItem> item) {
  OpenWindow("AoShuDetailsUI", {item->AoShuID(), 1});
}
