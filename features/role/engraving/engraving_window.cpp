#include <algorithm>

#include "config/rows/element.h"
#include "config/rows/player_level.h"
#include "core/service/upcalls.h"
#include "features/role/engraving/engraving_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IElementEngraveUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/realm.h"
#include "ui/attr/attr_helper.h"
#include "ui/confirm/draw_cost.h"
#include "ui/currency/currency_display_block.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
constexpr int32_t kLevelTag = 21001155;
KeYinDataMgr& Mine() { return KeYinDataMgr::Instance(); }
}  // namespace

// --- its parts

void ElementEngraveSkillItem::Init(const KeYinDataMgr::Entry& entry, bool isSelected) {
  constexpr int32_t kNameAndLevel = 21007021;
  EngraveID = entry->EngraveID;
  auto row = KeYinTables().GetElementEngraveCfgByEngraveID(EngraveID);
  m_textLv->SetText(row ? G::R(kNameAndLevel, row->EngraveName, entry->Level) : "");
  UISpriteHelper::SetSprite(m_imgIcon, row ? row->EngraveIcon : "");
  m_imgIcon->SetActive(row && !row->EngraveIcon.empty());
  m_goSelect->SetActive(isSelected);
  m_tfRedPoint->SetActive(Mine().CanUpLevel(EngraveID) || Mine().CanEmbattle(EngraveID));
}

void ElementEngravePlantItem::BindMemberProperty() {
  m_head = CreateWidget<CommHeadItem>(m_itemHead);
  m_head->SetClickAction(CommHeadItem::ClickId::Of<&ElementEngravePlantItem::OnTapHead>(this));
}
int32_t ElementEngravePlantItem::SecondsLeft() const {
  return Slot ? std::max(KeYinDataMgr::WaitsUntil(Slot) - TimeUtil::GetServerSeconds(), 0) : 0;
}
void ElementEngravePlantItem::Init(const KeYinDataMgr::Slot& slot, bool canTakePlant) {
  Slot = slot;
  const bool isTaken = slot && slot->PlantID > 0, isWaiting = SecondsLeft() > 0;
  const bool isFree = slot && !isTaken && !isWaiting;
  m_goLock->SetActive(!slot);
  m_goAdd->SetActive(isFree);
  m_goCoolDown->SetActive(isWaiting);
  UISys::Mgr().SetPaid(m_go, isWaiting);  // it comes where he has just taken a plant out
  m_tfRedPoint->SetActive(isFree && canTakePlant);
  m_head->Show(isTaken && m_head->RefreshPlantData(slot->PlantID));
  if (!isWaiting) return;
  Countdown::Show(m_textCoolTime, static_cast<uint32_t>(KeYinDataMgr::WaitsUntil(slot)), [](int32_t left) {
    if (left < 1) GameEvent::Get<IElementEngraveUI>().OnElementEngraveDataUpdate();  // the slot is free again
    return TimeUtil::GetFormatTime(left, FormatTimeType::HourMinSecType);
  });
}

void ElementEngraveAdvancedAttrItem::Init(const ResDef::ElementEngraveLevelConfig& level, int32_t now) {
  m_textLv->SetText(G::R(kLevelTag, level.EngraveLv));
  m_textAttrDesc->SetText(level.Desc);
  m_goLock->SetActive(now < level.EngraveLv);
  m_imgLv->SetGray(now < level.EngraveLv);
}

// --- the window

void ElementEngraveUI::BindMemberProperty() {
  CreateWidgetByType<CurrencyDisplayBlock>(m_tfCurrency);
  for (Node* place : m_tfPlaces->Children()) m_engravings.push_back(CreateWidget<ElementEngraveSkillItem>(place));
}
void ElementEngraveUI::RegisterEvent() {
  RefreshOn<&ElementEngraveUI::RefreshUI>(IElementEngraveUI_Event::OnElementEngraveDataUpdate,
                                          IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void ElementEngraveUI::OnSelect(Handle<ElementEngraveSkillItem> item) {
  m_id = item->EngraveID;
  RefreshUI();
}

void ElementEngraveUI::RefreshUI() {
  const auto& entries = Mine().GetElementEngraveEntrys();
  m_entry = Mine().GetElementEngraveEntryByEngraveID(m_id);
  if (!m_entry && !entries.empty()) m_entry = entries[0];
  m_id = m_entry ? m_entry->EngraveID : 0;
  for (size_t i = 0; i < m_engravings.size(); ++i) {
    m_engravings[i]->Show(i < entries.size());
    if (i >= entries.size()) continue;
    m_engravings[i]->Init(entries[i], entries[i] == m_entry);
    m_engravings[i]->BindClickEvent<&ElementEngraveUI::OnSelect>(this);
  }
  m_now = m_entry ? KeYinTables().GetElementEngraveLevelCfgByEngraveID(m_id, m_entry->Level) : nullptr;
  m_next = m_entry ? KeYinTables().GetNextLevelElementEngraveLevelCfg(m_id, m_entry->Level) : nullptr;
  ShowLevel();
  ShowCosts();
  ShowSlots();
}

void ElementEngraveUI::ShowLevel() {
  constexpr int32_t kSlotsOf = 20740004, kAttributesOf = 20740002;
  constexpr const char* kBackgrounds[] = {"yj_bg02", "yj_bg02", "yj_bg04", "yj_bg03",
                                          "yj_bg06", "yj_bg02", "yj_bg05"};  // backgrounds by element
  auto engraving = KeYinTables().GetElementEngraveCfgByEngraveID(m_id);
  const uint32_t element = engraving ? engraving->MagicType : 0;
  const auto nameOf = [element](bool isDamage) {
    return UICommonCfg::GetMagicName(static_cast<int32_t>(element), isDamage);
  };
  UISpriteHelper::SetSprite(m_imgBg, kBackgrounds[element < std::size(kBackgrounds) ? element : 0]);
  m_textTitle->SetText(G::R(kSlotsOf, nameOf(false)));
  m_textPlant->SetText(G::R(kAttributesOf, nameOf(true)));

  ShowAttributes(m_roleAttrs, m_tfRole, m_now ? Impacts(m_now->RoleAttrList) : Impacts(),
                 m_next ? Impacts(m_next->RoleAttrList) : Impacts());
  ShowAttributes(m_plantAttrs, m_tfPlant, m_now ? Impacts(m_now->PlantAttrList) : Impacts(),
                 m_next ? Impacts(m_next->PlantAttrList) : Impacts());

  auto levels = KeYinTables().GetElementEngraveLevelCfgs(m_id);
  std::erase_if(levels, [](auto level) { return level->Desc.empty(); });
  ShowAll(m_advanced, levels, m_tfAdvanced, m_itemAdvanced,
          [&](auto& item, auto& level) { item.Init(*level, m_entry ? m_entry->Level : 0); });
}
void ElementEngraveUI::ShowAttributes(Rows& rows, Handle<Node> place, Impacts now, Impacts next) {
  AdjustIconNum(rows, static_cast<int32_t>(now.size()), place, m_itemAttr);
  for (size_t i = 0; i < now.size(); ++i) {
    auto info = AttrHelper::GetAttrDisplayInfo(now[i]);
    auto later = i < next.size() ? AttrHelper::GetAttrDisplayInfo(next[i]) : std::nullopt;
    rows[i]->Show(info ? AttrRowData{.Icon = info->iconName,
                                     .Name = info->attrName,
                                     .Value = info->strVal,
                                     .Next = later ? later->strVal : ""}
                       : AttrRowData());
  }
}

void ElementEngraveUI::ShowCosts() {
  constexpr int32_t kRaise = 20740011, kBreakThrough = 20740012;
  m_goUpLevel->SetActive(static_cast<bool>(m_next));
  m_textTop->SetActive(m_entry && !m_next);
  if (!m_next) return;
  std::vector<const ResDef::ElementEngraveCostItemEntry*> costs;
  for (const auto& cost : m_now->ConstItemList) {
    if (cost.ItemID != 0) costs.push_back(&cost);
  }
  ShowAll(m_costs, costs, m_tfCosts, m_itemCost, [&](auto& item, auto& cost) {
    auto goods = ItemTables().GetGoodsConfig(cost->ItemID);
    item.Show(static_cast<bool>(goods));
    item.Show({.Item = cost->ItemID, .Needed = cost->ItemCnt});
  });
  m_textBtn->SetText(G::R(m_now->IsTuPo != 0 ? kBreakThrough : kRaise));
  m_tfRedPoint->SetActive(Mine().CanUpLevel(m_id));
}

// All slots in their places. The server need not tell of slots that the player hasn't used yet.
static std::vector<KeYinDataMgr::Slot> AllSlots(const KeYinDataMgr::Entry& entry, int32_t count) {
  const auto told = KeYinDataMgr::SlotsOf(entry);
  std::vector<KeYinDataMgr::Slot> slots(static_cast<size_t>(std::max(count, told.Count())));
  for (const KeYinDataMgr::Slot& slot : told) {
    if (slot->SlotID >= 1 && slot->SlotID <= std::ssize(slots))
      slots[static_cast<size_t>(slot->SlotID) - 1] = slot;
  }
  for (size_t i = 0; i < slots.size(); ++i) {
    if (slots[i]) continue;
    slots[i] = MakeRef<net::CSElementEngraveBattleEntry>();
    slots[i]->SlotID = static_cast<int32_t>(i) + 1;
  }
  return slots;
}
// The higher an engraving's level, the more slots it has; the next slot is shown locked.
void ElementEngraveUI::ShowSlots() {
  constexpr size_t kMostSlots = 10;
  const auto slots = AllSlots(m_entry, m_now ? m_now->BattleMax : 0);
  const bool hasLocked = m_now && slots.size() < kMostSlots &&
                         KeYinTables().GetElementEngraveNextCanBattleCntLevelCfg(m_id, m_now->BattleMax);
  AdjustIconNum(m_plants, static_cast<int32_t>(slots.size() + (hasLocked ? 1 : 0)), m_tfPlants, m_itemPlant);
  const bool canTakePlant = Mine().HasPlantFor(m_id);
  for (size_t i = 0; i < m_plants.size(); ++i) {
    m_plants[i]->Init(i < slots.size() ? slots[i] : nullptr, canTakePlant);
    m_plants[i]->BindClickEvent<&ElementEngraveUI::OnSlot>(this);
  }
}

// --- what the player does

void ElementEngraveUI::OnClickHelpBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(20740005)); }

// The effect and the sound of a new level don't wait for the server's answer.
void ElementEngraveUI::OnClickUpLevelBtn() {
  if (!m_next) return;
  for (const auto& cost : m_now->ConstItemList) {
    if (cost.ItemID != 0 && !ActorHelper::CheckItemEnough(cost.ItemID, cost.ItemCnt, true)) return;
  }
  Celebrate();
  KeYinNetMgr::Instance().ElementEngraveUpLevelReq(m_id);
}
void ElementEngraveUI::Celebrate() {
  constexpr uint32_t kBurst = 171, kNewValue = 172, kOldValue = 173;
  constexpr int32_t kSound = 264;
  for (Handle<ElementEngraveSkillItem> item : m_engravings) {
    if (item->Visible() && item->EngraveID == m_id) Replay(m_burst, kBurst, item->m_go);
  }
  Upcall<IUiUpcalls>().PlaySound(kSound);
  m_sparks.resize(m_roleAttrs.size() * 2);
  for (size_t i = 0; i < m_roleAttrs.size(); ++i) {
    Replay(m_sparks[2 * i], kOldValue, m_roleAttrs[i]->m_textValue->GetNode());
    Replay(m_sparks[2 * i + 1], kNewValue, m_roleAttrs[i]->m_textNext->GetNode());
  }
}

void ElementEngraveUI::OnSlot(Handle<ElementEngravePlantItem> item) {
  constexpr int32_t kOpensLater = 20740010;
  if (!item->Slot) {
    auto level = KeYinTables().GetElementEngraveNextCanBattleCntLevelCfg(m_id, m_now->BattleMax);
    auto engraving = KeYinTables().GetElementEngraveCfgByEngraveID(m_id);
    return ShowTip(kOpensLater, engraving ? engraving->EngraveName : "", level->EngraveLv);
  }
  if (item->Slot->PlantID > 0) return AskToTakeOut(item->Slot);
  if (item->SecondsLeft() > 0) return AskToEndWaiting(*item);
  UISys::Mgr().ShowWindowAsync<SelectElementEngravePlantUI>(
      [slot = item->Slot->SlotID, entry = m_entry](auto window) { window->Init(slot, entry); });
}

void ElementEngraveUI::AskToEndWaiting(const ElementEngravePlantItem& item) {
  const int32_t seconds = KeYinTables().SecondsPerUnit();
  const auto price = static_cast<uint32_t>(seconds > 0 ? item.SecondsLeft() / seconds : 0);
  const auto currency = static_cast<ResDef::CurrencyType>(KeYinTables().CoolDownCurrency());
  AskToPay({.Title = G::R(21001174),
            .Content = G::R(20740007, UICommonCfg::GetCurrencyIconName(currency, true), price),
            .SkipTag = "ElementEngraveUI.ClickCoolDown",
            .Currency = currency,
            .Price = price,
            .IsPriceHidden = true},  // the slot shows only the time
           Delegate<void()>::Fn(this, [slot = item.Slot->SlotID, id = m_id] {
             KeYinNetMgr::Instance().RefreshElementEngraveCDReq(slot, id);
           }));
}
void ElementEngraveUI::AskToTakeOut(const KeYinDataMgr::Slot& slot) {
  auto question = MakeQuestion(G::R(20740006), G::R(21001174));
  question->BtnName = {G::R(21007007), G::R(21007008)};
  question->ShowSkipTips = true;
  question->SkipTags = "ElementEngraveExitBattlePlant";
  question->BtnAction[1] = Delegate<void()>::Fn(this, [slot, id = m_id] {
    KeYinNetMgr::Instance().ExitBattleElementEngraveReq(slot->SlotID, id, slot->PlantID);
  });
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
}

void InGame_engraving() { RegisterWindows<ElementEngraveUI, SelectElementEngravePlantUI>(); }
