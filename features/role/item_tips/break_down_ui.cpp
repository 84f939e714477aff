// Asks whether surplus items shall be broken down.
#include "config/rows/goods.h"
#include "features/role/item_tips/item_tips.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "game/text/text_config_mgr.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
// What one item becomes when it is broken down; none when it leaves nothing.
Ref<BootyBaseShowData> ReturnOf(const ResDef::GoodsConfig& goods) {
  if (goods.DecomposeMoneyType != 0) {
    auto money = BootyHelper::GetCurrencyBaseShowData(static_cast<ResDef::CurrencyType>(goods.DecomposeMoneyType));
    money->Num = static_cast<int32_t>(goods.DecomposeMoneyCnt);
    return money;
  }
  if (goods.DecomposeItemID == 0) return nullptr;
  return BootyHelper::GetBaseShowData(goods.DecomposeItemID, static_cast<int32_t>(goods.DecomposeItemCnt),
                                      BootyItemType::BOOTY_ITEM_TYPE_GOODS);
}
}  // namespace

bool IsInBag(const ItemInfo& item) {
  return CurPlayer() && CurPlayer()->EquipData->GetItemDataByGID(item.ItemGID(), false);
}

void ItemDecomposeConfirmUI::Ask(Ptr<const ResDef::GoodsConfig> goodsCfg, const Ref<ItemInfo>& goodsInfo,
                                 int32_t question) {
  if (!goodsCfg || !goodsInfo) return;
  UISys::Mgr().ShowWindowAsync<ItemDecomposeConfirmUI>(
      [&](Handle<ItemDecomposeConfirmUI> window) { window->InitUI(goodsCfg, goodsInfo, question); });
}

void ItemDecomposeConfirmUI::BindMemberProperty() {
  UISys::Mgr().SetPaid(m_btnConfirm->GetNode(), true);  // it opens under his finger
  m_rewardItemLeft = CreateWidgetByType<RewardItem>(m_tfSrcItem);
  m_rewardItemRight = CreateWidgetByType<RewardItem>(m_tfTargetItem);
}
void ItemDecomposeConfirmUI::RegisterEvent() {
  AddUIEvent<&ItemDecomposeConfirmUI::Close>(IEquipUI_Event::OnEquipDecomposeSuccess);
  AddUIEvent<&ItemDecomposeConfirmUI::OnBag>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
// The items may have gone without an answer that came in time, or there are more of them now.
void ItemDecomposeConfirmUI::OnBag() {
  if (m_goodsInfo) IsInBag(*m_goodsInfo) ? Refresh() : Close();
}

void ItemDecomposeConfirmUI::InitUI(Ptr<const ResDef::GoodsConfig> goodsCfg, const Ref<ItemInfo>& goodsInfo,
                                    int32_t question) {
  if (!goodsCfg || !goodsInfo) return;
  m_goodsCfg = goodsCfg;
  m_goodsInfo = goodsInfo;
  m_question = question;
  Refresh();
}
void ItemDecomposeConfirmUI::Refresh() {
  const uint32_t count = m_goodsInfo->ItemNum();
  m_rewardItemLeft->InitItem(m_goodsCfg->ItemID, static_cast<int32_t>(count),
                             BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  m_rewardItemLeft->SetNumStr(NumberText(count));

  const Ref<BootyBaseShowData> back = ReturnOf(*m_goodsCfg);
  const uint64_t total = back ? static_cast<uint64_t>(back->Num) * count : 0;
  m_rewardItemRight->Show(static_cast<bool>(back));
  if (back) {
    back->Num = static_cast<int32_t>(total);
    m_rewardItemRight->InitItem(back);
    m_rewardItemRight->SetNumStr(TextConfigMgr::Numdispose(total));
  }
  m_textDesc->SetText(G::R(m_question, count,
                           UICommonCfg::GetQualityColorDesc(m_goodsCfg->NameTextId, m_goodsCfg->Quality),
                           TextConfigMgr::Numdispose(total), back ? back->ItemName : ""));
}

// The window closes when the server has done it.
void ItemDecomposeConfirmUI::OnClickConfirmBtn() {
  if (!m_goodsInfo) return;
  EquipNetMgr::Instance().ItemDecomposeReq(static_cast<int32_t>(m_goodsInfo->ItemNum()), m_goodsInfo->ItemGID());
}
