#include "config/rows/farm.h"
#include "config/rows/reward.h"
#include "features/farm/trade/farm_trade_windows.h"
#include "game/event/IHomeUI.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/player/items/item_config_data.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"

using Entry = Ptr<const ResDef::FarmProcessWeightConfig>;

// An entry that names no seed stays locked.
void HomeSeedTuJianItem::Refresh(Entry entry) {
  const auto seed = HomeTables().GetSeedConfgiByItemID(entry->ItemID);
  const HomeDataMgr& farm = HomeData();
  const bool isClaimed = seed && farm.GetUnLockSeedIDList().Contains(seed->ID);
  const bool canClaim = seed && !isClaimed && farm.GetCanUnLockSeedIDList().Contains(seed->ID);
  m_icon->InitItem(static_cast<uint32_t>(entry->ItemID), 1, BootyItemType::BOOTY_ITEM_TYPE_GOODS,
                   seed && !canClaim);
  if (!seed) m_icon->ClearClickEvent();
  if (canClaim) {
    m_icon->BindClickEvent(RewardItem::Click::Fn(this, [id = seed->ID](const Handle<RewardItem>&) {
      HomeNetMgr::Instance().HomeFarmSeedTuJianActiveReq(id);
    }));
  }
  m_icon->ShowMaskGo(!isClaimed);
  m_icon->SetKeLingQuBuffEffActive(canClaim);
  m_textName->SetText(entry->Name);
  m_imgLock->SetActive(!isClaimed && !canClaim);
  m_goReward->SetActive(canClaim);
  if (!canClaim) return;
  const auto& rewards = BootyConfigMgr::Instance().GetBootyConfigByBootyID(static_cast<uint32_t>(entry->BootyID));
  if (rewards.empty()) return m_goReward->SetActive(false);
  UISpriteHelper::SetSprite(m_imgReward, BootyHelper::GetBaseShowData(*rewards[0])->Icon);
  m_textReward->SetText(std::to_string(rewards[0]->ItemCnt));
}

void HomeSeedTuJianUI::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<HomeSeedTuJianItemGroup>>(m_scrollEntries->GetNode());
}
void HomeSeedTuJianUI::RegisterEvent() {
  AddUIEvent<&HomeSeedTuJianUI::Refresh>(IHomeUI_Event::OnUpdateSeedProcessData);
}
void HomeSeedTuJianUI::Refresh() {
  constexpr int32_t kCollected = 21001300;
  auto entries = HomeTables().GetFarmProcessWeightCfgList();
  const auto rank = [](const Entry& entry) {
    const auto item = ItemConfigDataMgr::GetItemConfig(static_cast<uint32_t>(entry->ItemID));
    return std::pair(item ? item->Quality() : 0, entry->ItemID);
  };
  std::sort(entries.begin(), entries.end(), [&](auto& a, auto& b) { return rank(a) < rank(b); });
  const int32_t all = entries.Count(), claimed = HomeData().GetUnLockSeedIDList().Count();
  m_textProgress->SetText(G::R(kCollected, claimed, all));
  m_sliderProgress->SetValue(all == 0 ? 0 : std::min(static_cast<float>(claimed) / static_cast<float>(all), 1.0f));
  ShowGrid(*m_list, std::move(entries), 4, &HomeSeedTuJianItem::Refresh);
}
