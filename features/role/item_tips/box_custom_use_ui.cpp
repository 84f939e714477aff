// A chest from which the player takes what he wants: each chest is worth one pick.
#include "config/rows/goods.h"
#include "config/rows/reward.h"
#include "features/role/item_tips/item_tips.h"
#include "game/event/ICommUI.h"
#include "game/player/actor_helper.h"
#include "game/player/items/item_info.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/item_use.h"
#include "ui/button/count_picker.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/ui_sys.h"

// --- one of the rewards

void BoxCustomUseItem::BindMemberProperty() {
  constexpr int32_t kCount = 21002035;
  m_curReward = CreateWidgetByType<RewardItem>(m_tfItemNode);
  m_textCnt->SetText(G::R(kCount));
  m_picker = m_goCount->Get<CountPicker>();
  m_picker->Lowest = 0;
}

void BoxCustomUseItem::InitItem(const Ref<BootyBaseShowData>& data, BoxCustomUseUI& parent) {
  m_curShowData = data;
  m_curReward->InitItem(data);
  m_curReward->ActiveNum(true);
  m_textName->SetText(data->ItemName);
  m_picker->Set(0);
  m_picker->OnChange = Delegate<void(int32_t)>::Fn(&parent, [&parent](int32_t) { parent.ShowPicks(); });
  // A typed count is cut to what is left of the chest's picks, together with what this row has already.
  // The tap that ends his typing may be the one that confirms: he has to see first that he gets less.
  m_picker->OnTyped = Delegate<int32_t(int32_t)>::Fn(this, [this, &parent](int32_t typed) {
    if (typed == Picked()) return typed;  // he has only touched the field, which lies between minus and plus
    if (typed > m_left) UISys::Mgr().SetNewlyPaid(parent.m_btnConfirm->GetNode());
    return std::min(typed, m_left);
  });
  m_picker->OnEmpty = Delegate<void()>::Fn(this, [this] { m_picker->Set(0); });
}

int32_t BoxCustomUseItem::Picked() const { return m_picker->Count(); }

void BoxCustomUseItem::ShowLimits(int32_t left) {
  m_left = left;
  m_picker->Highest = Picked() + left;
  UISpriteHelper::SetGray(m_picker->GetNode()->Find("Less"), Picked() < 1);
  UISpriteHelper::SetGray(m_picker->GetNode()->Find("More"), left < 1);
}

// --- the window

void BoxCustomUseUI::OnCreate() {
  constexpr int32_t kTitle = 21002034;
  m_textTitle->SetText(G::R(kTitle));
}
void BoxCustomUseUI::RegisterEvent() { AddUIEvent<&BoxCustomUseUI::OnContents>(ICommUI_Event::GetBootyCfgInfo); }

void BoxCustomUseUI::Init(const Ref<ItemInfo>& goodsInfo, const Ref<BootyBaseShowData>& showData) {
  if (!goodsInfo || !showData) return;
  m_goodsInfo = goodsInfo;
  m_showData = showData;
  const auto itemId = static_cast<uint32_t>(showData->ItemId);
  m_canPickTotal = ActorHelper::GetItemCountByItemId(itemId);
  ShowRows({});
  const auto goods = ItemTables().GetGoodsConfig(itemId);
  if (!goods) return;
  m_bootyId = static_cast<uint32_t>(goods->Func.ArrFuncParam[0]);
  std::vector<Ref<BootyBaseShowData>> rewards;
  for (const auto& row : BootyConfigMgr::Instance().GetBootyConfigByBootyID(m_bootyId)) {
    rewards.push_back(BootyHelper::GetBaseShowData(*row));
  }
  if (!rewards.empty()) return ShowRows(rewards);
  const auto known = ItemUse::KnownContents(m_bootyId);
  known ? OnContents(known) : ItemUse::AskContents(m_bootyId);
}

void BoxCustomUseUI::OnContents(Ref<net::CSGetBootyCfgRes> contents) {
  const bool isAwaited = m_bootyId != 0 && m_customItems.empty();
  if (!isAwaited || contents->BootyCfgCnt == 0 || contents->BootyConfigList[0]->BootyID != m_bootyId) return;
  std::vector<Ref<BootyBaseShowData>> rewards;
  for (uint32_t i = 0; i < contents->BootyCfgCnt; ++i) {
    rewards.push_back(BootyHelper::GetBaseShowData(*contents->BootyConfigList[i]));
  }
  ShowRows(rewards);
}

void BoxCustomUseUI::ShowRows(const std::vector<Ref<BootyBaseShowData>>& rewards) {
  RemoveUnuseItem(m_customItems, 0);
  ShowAll(m_customItems, rewards, m_tfContent, m_itemBoxBooty,
          [&](auto& item, auto& reward) { item.InitItem(reward, *this); });
  ShowPicks();
}

int32_t BoxCustomUseUI::Picked() const {
  int32_t picked = 0;
  for (const auto& row : m_customItems) picked += row->Picked();
  return picked;
}

void BoxCustomUseUI::ShowPicks() {
  constexpr int32_t kPicked = 21001166, kSome = 20010128, kNone = 20010129;
  const int32_t picked = Picked();
  m_textPickCnt->SetText(G::R(kPicked, G::R(picked > 0 ? kSome : kNone, picked), m_showData->Num));
  for (const auto& row : m_customItems) row->ShowLimits(m_canPickTotal - picked);
}

void BoxCustomUseUI::OnClickConfirmBtn() {
  const int32_t picked = Picked();
  if (!m_goodsInfo || picked == 0) return;
  std::vector<int32_t> picks;
  for (const auto& row : m_customItems) {
    if (row->Picked() > 0) picks.insert(picks.end(), {row->ItemId(), row->Picked()});
  }
  // When there are too many kinds for one request, the window stays: the player can take some back.
  if (ItemUse::Use(*m_goodsInfo, static_cast<uint32_t>(picked), picks)) Close();
}
