#include <algorithm>

#include "config/rows/goods.h"
#include "config/rows/talent.h"
#include "features/role/realm/realm_pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/talent_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/place_beside.h"

// --- one talent

// The window follows the bag and the purse: the player can get what is missing while it is open.
void TalentLevelUpTipsUI::RegisterEvent() {
  using A = IActorLogicEvent_Event;
  AddUIEvent<&TalentLevelUpTipsUI::ShowCost>(A::OnMainPlayerBagDataChange);
  AddMoneyEvent<&TalentLevelUpTipsUI::ShowCost>();
  AddUIEvent<&TalentLevelUpTipsUI::OnTalents>(A::UpdateTalentData);
}
// What it offers may be done, though the server's answer is late.
void TalentLevelUpTipsUI::OnTalents() {
  if (m_btnLevelUp->GetNode()->ActiveSelf() && m_isActive()) Close();
}

void TalentLevelUpTipsUI::Init(const ResDef::NormalTalentConfig& talent, const Node& tapped) {
  UISpriteHelper::SetSprite(m_imgIconBg, "btn_round");
  m_activate = Delegate<void()>::Fn(this, [id = talent.TalentID] { Talents().RequestActiveNormalTalent(id); });
  m_isActive = Delegate<bool()>::Fn(this, [id = talent.TalentID] { return Talents().isUnLockedNormalTalent(id); });
  Show(talent, talent.TalentID, Talents().NormalTalentID(), tapped);
}
void TalentLevelUpTipsUI::Init(const ResDef::SpecialTalentConfig& talent, const Node& tapped) {
  UISpriteHelper::SetSprite(m_imgIconBg, "btn_violet");
  m_activate = Delegate<void()>::Fn(this, [id = talent.SPTalentID] { Talents().RequestActiveSepeialTalent(id); });
  m_isActive =
      Delegate<bool()>::Fn(this, [id = talent.SPTalentID] { return Talents().isUnLockedSpecialTalent(id); });
  Show(talent, talent.SPTalentID, Talents().SpecialTalentID(), tapped);
}

template <class Row>
void TalentLevelUpTipsUI::Show(const Row& talent, uint32_t id, uint32_t active, const Node& tapped) {
  const uint32_t level = CurPlayer() ? CurPlayer()->Level() : 0;
  const State state = level < talent.LevelLimt ? State::TooLow
                      : id <= active           ? State::Active
                      : id == active + 1       ? State::Next
                                               : State::TooEarly;
  m_textLevelLimit->SetText(G::R(21001213, talent.LevelLimt));
  m_textLevelLimit->SetActive(state == State::TooLow);
  m_goOpenLock->SetActive(state == State::Active);
  m_goUnActive->SetActive(state == State::TooEarly);
  m_btnItem->SetActive(state == State::Next);
  m_btnLevelUp->SetActive(state == State::Next);
  m_textName->SetText(talent.NameTextID);
  m_textDesc->SetText(talent.DescTextID);
  UISpriteHelper::SetSprite(m_imgIcon, id <= active ? talent.TalentIcon : talent.PreTalentIcon);
  m_imgIcon->SetGray(id > active);
  m_itemID = talent.CostItemID;
  m_itemNeedNum = talent.CostItemCount;
  m_money = static_cast<ResDef::CurrencyType>(talent.CostCurrencyType);
  m_moneyNeeded = static_cast<uint32_t>(talent.CostCurrencyNum);
  ShowCost();
  PlaceBeside(*m_go, *m_rectBg, tapped);
}

void TalentLevelUpTipsUI::ShowCost() {
  const auto item = ItemTables().GetGoodsConfig(static_cast<uint32_t>(m_itemID));
  if (item) UISpriteHelper::SetSprite(m_imgItem, item->IconName_Man);
  const int32_t owned = ActorHelper::GetItemCountByItemId(static_cast<uint32_t>(m_itemID));
  m_textItem->SetText(G::R(owned >= m_itemNeedNum ? 21001214 : 21001215, owned, m_itemNeedNum));

  const uint32_t money = CurPlayer() ? CurPlayer()->GetMoney(m_money) : 0;
  m_imgMoney->SetActive(m_moneyNeeded > 0);
  m_textMoney->SetActive(m_moneyNeeded > 0);
  UISpriteHelper::SetSprite(m_imgMoney, UICommonCfg::GetCurrencyIconName(m_money));
  m_textMoney->SetText(G::R(21001173, ColorCode(money < m_moneyNeeded ? House::Missing : House::Enough),
                            TextConfigMgr::Numdispose(money), TextConfigMgr::Numdispose(m_moneyNeeded)));
}

void TalentLevelUpTipsUI::OnClickItemBtn() {
  BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(
      static_cast<uint32_t>(m_itemID), ActorHelper::GetItemCountByItemId(static_cast<uint32_t>(m_itemID)),
      BootyItemType::BOOTY_ITEM_TYPE_GOODS));
}
// The server's answer closes the window.
void TalentLevelUpTipsUI::OnClickLevelUpBtn() {
  if (!ActorHelper::CheckItemEnough(static_cast<uint32_t>(m_itemID), static_cast<uint32_t>(m_itemNeedNum), true))
    return;
  ActorHelper::CheckCurrencyEnough(m_money, m_moneyNeeded, true) ? m_activate() : Close();
}

// --- all of them together

void TalentAttributeInfoUI::OnCreate() {
  TalentMgr::Impacts sums = Talents().GetActiveAttrs();
  std::stable_sort(sums.begin(), sums.end(), [](auto& a, auto& b) { return a.DataType < b.DataType; });
  ShowAll(m_itemList, sums, m_tfAttrList, m_itemAttr, [&](auto& row, auto& sum) { row.Show(SumRow(sum)); });

  std::vector<std::string> skills;
  for (auto talent : TalentTables().SpecialTalents()) {
    const bool isActive = Talents().isUnLockedSpecialTalent(talent->SPTalentID);
    if (isActive && talent->AssociateSkillID != 0) skills.push_back(talent->DescTextID);
  }
  ShowTexts(*this, m_skills, m_tfSkillList, m_itemSkill, skills);
  m_textNone->SetActive(sums.empty() && skills.empty());
}
