// Heads, frames, bubbles and titles as cells, and what they cost.
#include "config/rows/title.h"
#include "features/role/style/role_style_windows.h"
#include "game/heads/head_net_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/player_head_info.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"
#include "ui/item/booty_helper.h"
#include "ui/item/item_tip.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

namespace {
constexpr int32_t kWithMoney = 1, kWithItem = 2;    // frames and bubbles
constexpr int32_t kTitleItem = 1, kTitleMoney = 3;  // titles
}  // namespace

Price PriceOf(const PlayerHeadItemParam& item) {
  const auto money = [](int32_t currency, int32_t amount) {
    return Price{.Currency = static_cast<ResDef::CurrencyType>(currency),
                 .Needed = amount,
                 .Alone = true,
                 .InFull = true,
                 .Enough = UICommonCfg::GetDarkGreenBgTextColor(true),
                 .Missing = UICommonCfg::GetDarkGreenBgTextColor(false)};
  };
  if (auto head = item.m_headConfig) return money(head->ActiveCostMoneyType, head->ActiveCostMoneyCnt);
  auto price = [&](int32_t how, const auto& params, int32_t withMoney, int32_t withItem) {
    if (how == withMoney) return money(params[0], params[1]);
    return how == withItem ? Price{.Item = static_cast<uint32_t>(params[0]), .Needed = params[1], .InFull = true}
                           : Price{};
  };
  if (auto frame = item.m_headFrameConfig) {
    return price(frame->ActiveType, frame->ActiveCondition.ArrConditionParam, kWithMoney, kWithItem);
  }
  if (auto bubble = item.m_chatFrameConfig) {
    return price(bubble->ActiveType, bubble->ActiveCondition.ArrConditionParam, kWithMoney, kWithItem);
  }
  if (auto title = item.m_titleConfig)
    return price(title->ActiveType, title->ActiveParam, kTitleMoney, kTitleItem);
  return {};
}

// Whether the player can pay for it. For heads and frames he is offered to buy what is missing.
static bool CanPay(const PlayerHeadItemParam& item) {
  const Price price = PriceOf(item);
  if (price.IsEnough()) return true;
  if (price.Item != 0) {
    ShowItemTip("StyleTipsUI",
                {.Info = BootyHelper::GetBaseShowData(price.Item, static_cast<int32_t>(price.Owned()),
                                                      BootyItemType::BOOTY_ITEM_TYPE_GOODS)});
    return false;
  }
  if (item.m_headConfig || item.m_headFrameConfig) {
    ActorHelper::CheckCurrencyEnough(price.Currency, static_cast<uint32_t>(price.Needed), true);
  }
  ShowTip(21001349);
  return false;
}

void Unlock(const PlayerHeadItemParam& item) {
  HeadNetMgr& server = HeadNetMgr::Instance();
  if (!item.IsUnlock()) return ShowTip(item.GetLockedTip());
  if (!CanPay(item)) return;
  switch (item.m_headImgSelectPageType) {
    case HeadUIType::Head_IconPage: return server.SendUnlockHeadReq(item.ID(), item.m_headConfig->Sex);
    case HeadUIType::head_BorderPage: return server.SendUnlockHeadFrameReq(item.ID());
    case HeadUIType::Chat_IconPage: return server.UnlockChatFrameReq(item.ID());
    default: return server.TitleUnlockReq(item.ID());
  }
}

void ChatBubbleItem::InitItem(const PlayerHeadItemParam& bubble) {
  auto row = bubble.m_chatFrameConfig;
  if (!row) return;
  bool isDefault = row->ChatFrameID == ParamConfigMgr::Instance().GetIntParam(FuncIdDef::DefaultChatFrameID);
  m_imgDefaultFrame->SetActive(isDefault);
  m_imgFrame->SetActive(!isDefault);
  UISpriteHelper::SetSprite(isDefault ? m_imgDefaultFrame : m_imgFrame, row->Icon);
  m_textName->SetText(Colored(ReadColor(row->TextColor), row->Name));
}

void HeadSettingItem::SetValue(const StyleItem& data, bool isSelect) {
  m_item = data;
  m_imgSelect->SetActive(isSelect);
  bool isBubble = data->m_chatFrameConfig != nullptr;
  if (isBubble) {
    if (!m_bubble) m_bubble = CreateWidgetByType<ChatBubbleItem>(m_tfIconNode);
    m_bubble->InitItem(*data);
    m_textName->SetText(data->m_chatFrameConfig->Name);
  } else {
    if (!m_head) {
      m_head = CreateWidgetByType<PlayerHeadItem>(m_tfIconNode);
      m_head->m_btnClickIcon->SetActive(false);  // the whole cell is tapped
      m_head->ActiveSex(false);
    }
    m_head->SetIconActive(data->m_headFrameConfig == nullptr);
    if (data->m_headFrameConfig) {
      m_head->SetFrame(data);
      m_textName->SetText(data->m_headFrameConfig->Name);
    } else {
      m_head->SetHeadImg(data);
      if (CurPlayer()) m_head->SetFrame(CurPlayer()->HeadInfo->HeadFrameiD);
      m_textName->SetText(data->m_headConfig ? data->m_headConfig->Name : G::R(20080013));
    }
  }
  bool isWorn = HeadDataMgr::Instance().IsCurUseHeadIcon(*data);
  m_goUsing->SetActive(isWorn);
  m_goLock->SetActive(!data->m_isCustom && !data->IsActive());
  m_tfRedPoint->SetActive(data->CheckRed());
}

void StyleTitle::SetValue(const StyleItem& title, bool isSelect) {
  constexpr float kSize = 0.78f;
  m_item = title;
  if (!m_title) m_title = CreateWidgetByType<CommTitleWidget>(m_tfTitle);
  m_title->Init(title->m_titleConfig, true, false);
  m_title->SetScale(kSize);
  m_title->SetLockActive(!title->IsActive());
  m_title->SetUsingActive(HeadDataMgr::Instance().IsCurUseHeadIcon(*title));
  m_title->SetRedPointActive(title->CheckRed());
  m_title->SetSelectActive(isSelect);
}
