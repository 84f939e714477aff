// Gear that the player doesn't need becomes ore again.
#include <algorithm>

#include "config/rows/equip.h"
#include "config/rows/player_level.h"
#include "features/role/gear/forge_pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IEquipUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kMostSelected = 64, kMostQuality = 7;

bool CanBreakDown(const ItemInfo& piece) {
  return piece.GetEquipReforgeConfig() && piece.GetInitEquipReforgeConfig();
}

void Ask(int32_t question, std::string_view tag, bool canClose, Delegate<void()> agree) {
  auto ask = MakeRef<ButtonTipTitleConfirmUIParam>();
  ask->m_title = G::R(texts::kNotice);
  ask->m_content = G::R(question);
  ask->LetSkip(tag);
  ask->m_showCloseButton = canClose;
  ask->SetClickAction(1, std::move(agree));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(ask);
}

// What the player has taken out by hand he keeps, also on another day and with other filters: they choose it only
// once he has ticked it himself.
List<uint32_t>& Spared() { return Saved<ActorSaveData>().RoleEquipDisassembleSpared; }
void Spare(uint32_t piece) {
  const EquipData& mine = *CurPlayer()->EquipData;
  std::erase_if(Spared(), [&](uint32_t each) { return !mine.GetItemDataByGID(each, true); });  // gone since
  Spared().push_back(piece);
  Saved<ActorSaveData>().Save();
}
}  // namespace

void EquipDisassembleChild::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<DecomposeEquipItemGroup>>(m_scrollEquips->GetNode());
}
void EquipDisassembleChild::RegisterEvent() {
  AddUIEvent<&EquipDisassembleChild::OnBrokenDown>(IEquipUI_Event::OnEquipDecomposeSuccess);
  RefreshOn<&EquipDisassembleChild::OnBag>(IActorLogicEvent_Event::OnMainPlayerBagDataChange,
                                           IActorLogicEvent_Event::OnMainPlayerEquipChange);
}
void EquipDisassembleChild::OnCreate() {
  ReadBag();
  FillFilters();
  SelectByFilters();
  ShowList();
}
// Its button comes where the player has just raised his gear, and the filters of another day have chosen already.
void EquipDisassembleChild::OnPageShowed(int32_t, int32_t) {
  if (!m_selected.Empty()) UISys::Mgr().SetNewlyPaid(m_btnDisassemble->GetNode());
}
void EquipDisassembleChild::OnBag() {
  if (!CurPlayer()) return;
  ReadBag();
  ShowList();
}
// The broken pieces are gone: the filters choose anew among what is left, but nothing that he has taken out.
void EquipDisassembleChild::OnBrokenDown() {
  ReadBag();
  SelectByFilters();
  ShowList();
  if (!m_selected.Empty()) OwnerWindow()->ShowsNews();  // a second tap was meant for those that are gone
}

// --- filters

void EquipDisassembleChild::FillFilters() {
  constexpr int32_t kAll = 20010083, kGrade = 20360060, kQuality = 20360061;
  const int32_t most = m_all.empty() ? 0 : m_all[0]->EquipPinJie();
  List<std::string> grades{G::R(kAll)}, qualities{G::R(kAll)};
  for (int32_t grade = 1; grade <= most; ++grade) grades.push_back(G::R(kGrade, grade));
  for (int32_t quality = 1; quality <= kMostQuality; ++quality)
    qualities.push_back(
        UICommonCfg::GetQualityColorDesc(G::R(kQuality, UICommonCfg::GetQualityName(quality)), quality));
  m_ddGrade->SetOptions(std::move(grades));
  m_ddQuality->SetOptions(std::move(qualities));
  m_ddGrade->SetValue(Saved<ActorSaveData>().RoleEquipDisassembleGrade);
  m_ddQuality->SetValue(Saved<ActorSaveData>().RoleEquipDisassembleQua);
  m_ddGrade->OnChange.Add<&EquipDisassembleChild::OnFilter>(this);
  m_ddQuality->OnChange.Add<&EquipDisassembleChild::OnFilter>(this);
  ShowFilters();
}
void EquipDisassembleChild::ShowFilters() {
  constexpr int32_t kAnyGrade = 20400001, kAnyQuality = 20400002;
  auto shown = [](const Dropdown& choice, int32_t any) {
    return choice.Value() == 0 ? G::R(any) : choice.Options()[choice.Value()];
  };
  m_textGrade->SetText(shown(*m_ddGrade, kAnyGrade));
  m_textQuality->SetText(shown(*m_ddQuality, kAnyQuality));
}
void EquipDisassembleChild::OnFilter(int32_t) {
  Saved<ActorSaveData>().RoleEquipDisassembleGrade = m_ddGrade->Value();
  Saved<ActorSaveData>().RoleEquipDisassembleQua = m_ddQuality->Value();
  Saved<ActorSaveData>().Save();
  ShowFilters();
  SelectByFilters();
  ShowList();
}
// Chooses all pieces up to the grade and the quality of both filters, in place of what was chosen by hand.
void EquipDisassembleChild::SelectByFilters() {
  m_selected.Clear();
  const int32_t grade = m_ddGrade->Value(), quality = m_ddQuality->Value();
  if (grade == 0 && quality == 0) return;
  const List<uint32_t>& spared = Spared();
  for (const Ref<ItemInfo>& piece : m_all) {
    if (m_selected.Count() == kMostSelected) break;
    const bool isPicked = (grade == 0 || piece->EquipPinJie() <= grade) &&
                          piece->EquipQuality() <= (quality == 0 ? kMostQuality : quality);
    if (isPicked && CanBreakDown(*piece) && !spared.Contains(piece->ItemGID()))
      m_selected[piece->ItemGID()] = piece;
  }
}

// --- the bag

void EquipDisassembleChild::ReadBag() {
  if (!CurPlayer()) return;
  m_all = CurPlayer()->EquipData->GetItemListByType(net::ItemType::ITEM_EQUIP);
  ItemInfo::SortByEquipItem(m_all);
  auto before = std::exchange(m_selected, {});
  for (const auto& [gid, piece] : before) {
    if (CurPlayer()->EquipData->GetItemDataByGID(gid, false)) m_selected[gid] = piece;
  }
}
void EquipDisassembleChild::ShowList() {
  ShowGrid(*m_list, m_all, 6, [this](SlotEquipItem& slot, const Ref<ItemInfo>& piece) {
    slot.RefreshData(piece);
    slot.SetSelect(m_selected.Contains(piece->ItemGID()));
    slot.SetClickAction(SlotEquipItem::Click::Of<&EquipDisassembleChild::OnClickPiece>(this));
  });
  m_goEmpty->SetActive(m_all.empty());
  ShowGains();
}

void EquipDisassembleChild::OnClickPiece(Handle<SlotEquipItem> slot) {
  constexpr int32_t kPrecious = 20360062;
  const Ref<ItemInfo> piece = slot->GetItemInfo();
  if (!piece || !CanBreakDown(*piece)) return;
  if (m_selected.Remove(piece->ItemGID())) {
    Spare(piece->ItemGID());
    slot->SetSelect(false);
    return ShowGains();
  }
  if (m_selected.Count() == kMostSelected) return;
  if (piece->EquipQuality() <= kMostQuality) return Select(piece);
  Ask(kPrecious, "EquipDisassembleUI_OnClickEquipItem", true,
      Delegate<void()>::Fn(this, [this, piece] { Select(piece); }));
}
void EquipDisassembleChild::Select(Ref<ItemInfo> piece) {
  if (!m_all.Contains(piece)) return;  // the piece has gone while the player was asked
  if (Spared().Remove(piece->ItemGID())) Saved<ActorSaveData>().Save();
  m_selected[piece->ItemGID()] = piece;
  m_list->LoopRectView->RefreshAllShownItem();
  ShowGains();
}

// --- what comes back

// A piece's own worth counts up to a limit each day. Of what was spent on the piece a share always comes back.
void EquipDisassembleChild::ShowGains() {
  Dict<int32_t, int64_t> gains;  // by currency
  const EquipData& mine = *CurPlayer()->EquipData;
  const int64_t left = int64_t{EquipData::GetDailyDecomposeQiHun()} - mine.GetDailyQiHunNum();
  m_plainGain = 0;
  for (const auto& [gid, piece] : m_selected) {
    const auto row = piece->GetInitEquipReforgeConfig();
    const int64_t counted = std::clamp<int64_t>(left - m_plainGain, 0, row->DecomposeMoneyNum);
    gains[row->MoneyType] += counted + piece->ReforgeReturnQiHun();
    m_plainGain += row->DecomposeMoneyNum;
  }
  AdjustIconNum(m_gains, gains.Count(), m_tfGains, m_itemGain);
  size_t i = 0;
  for (const auto& [currency, amount] : gains) {
    Handle<RewardItem> gain = m_gains[i++];
    gain->Show(amount > 0);
    gain->InitItem(BootyHelper::GetCurrencyBaseShowData(static_cast<ResDef::CurrencyType>(currency)));
    gain->SetNumStr(Format("{0}", amount));
  }
}

void EquipDisassembleChild::OnClickDisassembleBtn() {
  constexpr int32_t kOverLimit = 20360059;
  if (m_selected.Empty()) return;
  if (CurPlayer()->EquipData->GetDailyQiHunNum() + m_plainGain <= EquipData::GetDailyDecomposeQiHun())
    return BreakDown();
  Ask(kOverLimit, "EquipDecompose", false, Delegate<void()>::Of<&EquipDisassembleChild::BreakDown>(this));
}
void EquipDisassembleChild::BreakDown() {
  std::vector<uint32_t> pieces;
  for (const auto& [gid, piece] : m_selected) pieces.push_back(gid);
  EquipNetMgr::Instance().EquipDecomposeReq(pieces);
}
