#include "base/format.h"
#include "engine/ui/slider.h"
#include "features/role/realm/practice_pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IJingJieUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/realm/dan_yao_data_mgr.h"
#include "game/realm/dan_yao_net_mgr.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/dan_yao_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/item/booty_helper.h"
#include "ui/style/house.h"

static DanYaoDataMgr& Pills() { return DanYaoDataMgr::Instance(); }
constexpr auto kGoods = BootyItemType::BOOTY_ITEM_TYPE_GOODS;

// --- one kind of pill

void JingJieDanYaoItem::BindMemberProperty() {
  m_icon = CreateWidget<RewardItem>(m_itemReward);
  BindClickEvent<&JingJieDanYaoItem::OnTap>(this);
}

// What the eaten pills give, without the extra for many of them.
static std::string GainsOf(const ResDef::DanYaoConfig& pill, uint32_t eaten) {
  std::string lines;
  for (const ResDef::ResAttrImpactData& attr : pill.AttrList) {
    auto info = attr.DataType != 0 ? AttrHelper::GetAttrDisplayInfo(attr) : std::nullopt;
    if (!info) continue;
    auto row = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attr.DataType);
    const float value = attr.Value * static_cast<float>(eaten);
    const bool isShare = (row && row->IsShowPercent == 1) || attr.AddType != 1;
    std::string text = isShare ? Format("{0:P}", value) : Format("{0}", static_cast<int64_t>(value));
    lines +=
        (lines.empty() ? "" : "\n") + G::R(20600004, info->attrName) + " " + Colored(House::Enough, "+" + text);
  }
  return lines;
}

void JingJieDanYaoItem::Init(Ptr<const ResDef::DanYaoConfig> pill) {
  m_pill = pill->DanYaoItemID;
  const int32_t owned = ActorHelper::GetItemCountByItemId(m_pill);
  const uint32_t eaten = Pills().GetDanYaoUseCnt(m_pill);
  m_icon->InitItem(m_pill, owned, kGoods);
  if (owned > 0) m_icon->SetNumStr(Format("{0}", owned));
  m_textName->SetText(pill->Name);
  m_textAttrs->SetText(GainsOf(*pill, eaten));
  ShowLimit(eaten);
}
void JingJieDanYaoItem::ShowLimit(uint32_t eaten) {
  constexpr int32_t kMoreFromLevel = 20600006, kNoMore = 20600007;
  DanYaoConfigMgr& tables = DanYaoTables();
  auto limit = tables.GetDanYaoItemLimitCntCfg(m_pill, CurPlayer() ? CurPlayer()->Level() : 0);
  const uint32_t most = limit ? limit->MaxUseCnt : 0;
  m_sliderProgress->SetValue(most != 0 ? static_cast<float>(eaten) / static_cast<float>(most) : 0);
  m_textProgress->SetText(Format("{0}/{1}", eaten, most));
  m_textLimitTip->SetActive(eaten >= most);
  auto later = limit ? tables.GetDanYaoItemLimitCntCfg(m_pill, limit->MaxLv + 1) : nullptr;
  m_textLimitTip->SetText(later ? G::R(kMoreFromLevel, later->MinLv) : G::R(kNoMore));
}

// Asks for all pills that the player has; the server lets him eat as many as he may.
void JingJieDanYaoItem::OnTap(Handle<JingJieDanYaoItem>) {
  const int32_t owned = ActorHelper::GetItemCountByItemId(m_pill);
  if (Pills().CheckCanEatingById(m_pill)) return DanYaoNetMgr::Instance().DanYaoUseItemReq(m_pill, owned);
  BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(m_pill, owned, kGoods));
}

// --- the page

void JingJieDanYaoPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<JingJieDanYaoItem>>(m_scrollPills->GetNode());
}
void JingJieDanYaoPage::RegisterEvent() {
  RefreshOn<&JingJieDanYaoPage::Refresh>(IJingJieUI_Event::OnDanYaoDataChange,
                                         IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}

void JingJieDanYaoPage::OnPageShowed(int32_t, int32_t) {
  ShowAwakening(*this, m_itemAwake, m_awake, ResDef::FuncType::FUNC_TYPE_POTENCY_AWAKE);
  Refresh();
}
void JingJieDanYaoPage::Refresh() {
  const auto sums = Pills().GetAttrSums();
  m_goSums->SetActive(!sums.empty());
  ShowAll(m_sums, sums, m_gridSums->GetNode(), m_itemSum, [&](auto& item, auto& sum) { item.UpdateItem(sum); });
  m_list->ShowAll(DanYaoTables().GetDanYaoCfgList(), &JingJieDanYaoItem::Init);
  m_tfBreakRed->SetActive(Pills().CheckCanEating());
}
void JingJieDanYaoPage::OnClickBreakBtn() {
  if (Pills().CheckCanEating()) DanYaoNetMgr::Instance().DanYaoUseAllReq();
}
