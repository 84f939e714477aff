/*
 * Lets the player choose how many levels to buy, and shows the level he reaches, the rewards and
 * the price. m_buyLv is the count above m_initLv; SetCount and the slider change it and then call
 * Refresh. Buying only calls the callback, and the window closes when the success event arrives.
 */
#include "ui/popup/common_buy_lv_ui.h"

#include "engine/ui/arrange.h"
#include "game/event/IZhanLingUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"

void CommonBuyLvUI::RegisterEvent() {
  AddUIEvent<&CommonBuyLvUI::Close>(IZhanLingUI_Event::OnBuySCZhanLingLevelSuccess);
  // The price text depends on the money owned, so it is chosen again when that changes.
  AddMoneyEvent<&CommonBuyLvUI::ShowPrice>();
}

void CommonBuyLvUI::OnCreate() { m_sliderBuyLv->OnChange.Add<&CommonBuyLvUI::OnSlider>(this); }

void CommonBuyLvUI::InitUI(CommonBuyLvUIParam param) {
  m_param = std::move(param);
  if (m_param.m_maxLv <= m_param.m_initLv) return Close();
  UICommonCfg::SetSprite(m_imgCostType, UICommonCfg::GetCurrencyIconName(m_param.costType));
  m_buyLv = 0;
  SetCount(1);
}

void CommonBuyLvUI::SetCount(uint32_t count) {
  if (m_param.m_maxLv <= m_param.m_initLv || count < 1 || count > Levels()) return;
  // The count is set before the knob moves, so if that calls OnSlider, it finds the same count and
  // stops.
  m_buyLv = count;
  m_sliderBuyLv->SetValue(static_cast<float>(count) / static_cast<float>(Levels()));
  Refresh();
}

void CommonBuyLvUI::OnSlider(float part) {
  if (m_param.m_maxLv <= m_param.m_initLv) return;
  constexpr float kRounding = 0.001f;  // the knob stands where a level begins, or a little before it
  // The cast cuts off the fraction. With 10 levels, a part that gives 2.9999 would count as 2
  // without kRounding; with it, it is 3.
  auto count = static_cast<uint32_t>(part * static_cast<float>(Levels()) + kRounding);
  if (count < 1) return SetCount(1);  // and the knob jumps back
  if (count == m_buyLv) return;
  m_buyLv = count;
  Refresh();
}

void CommonBuyLvUI::Refresh() {
  m_textUpLevel->SetText(G::R(21001155, m_param.m_initLv + m_buyLv));
  ShowRewards();
  ShowPrice();
  PlaceNow(*m_go);
}

// Equal rewards of several levels are one.
void CommonBuyLvUI::ShowRewards() {
  if (m_buyLv > m_param.m_awardItemList.size()) return;
  std::vector<Ref<BootyBaseShowData>> merged;
  for (uint32_t i = 0; i < m_buyLv; ++i) {
    Ref<BootyBaseShowDataList> rewards = BootyHelper::GetBootyBaseShowDataList(m_param.m_awardItemList[i], true);
    if (!rewards) continue;
    for (const Ref<BootyBaseShowData>& reward : rewards->List) {
      auto same = std::find_if(merged.begin(), merged.end(), [&](const Ref<BootyBaseShowData>& each) {
        return each->type == reward->type && each->ItemId == reward->ItemId && each->Quality == reward->Quality;
      });
      // The first of equal rewards takes the number of the others: 100 on each of three levels
      // becomes one item with 300.
      same == merged.end() ? merged.push_back(reward) : static_cast<void>((*same)->Num += reward->Num);
    }
  }
  ShowAll(m_items, merged, m_tfItemNode, m_itemNode);
}

int64_t CommonBuyLvUI::Price() const {
  int64_t sum = 0;
  if (m_buyLv > m_param.m_costNumList.size()) return 0;
  for (uint32_t i = 0; i < m_buyLv; ++i) sum += m_param.m_costNumList[i];
  return sum;
}

void CommonBuyLvUI::ShowPrice() {
  int64_t owned = CurPlayer() ? CurPlayer()->GetMoney(m_param.costType) : 0;
  // Owning exactly the price is enough, and without a login the player owns 0.
  m_textMoney->SetText(G::R(owned >= Price() ? 20010128 : 20010129, Price()));
}

void CommonBuyLvUI::OnClickBuyBtn() {
  // The check takes 32 bits. Without the clamp, a price of 4294967296 would be cut to 0 by the
  // cast.
  int64_t price = std::clamp<int64_t>(Price(), 0, std::numeric_limits<uint32_t>::max());
  if (!ActorHelper::CheckCurrencyEnough(m_param.costType, static_cast<uint32_t>(price), true)) return;
  // The callback gets the level to reach, not the count: 3 levels from level 5 give 8.
  m_param.m_confirmCB(m_param.m_initLv + m_buyLv);
}
