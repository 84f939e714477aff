#include "features/battle/skill_offer/chapter_skills.h"

#include "battle/frame/battle_context.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "battle/player/player_view.h"
#include "client/battle/control/battle_net_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/shop.h"
#include "game/net/game_client.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

using Mode = ResDef::ChapterType;
using ResDef::CurrencyType;

namespace {

constexpr auto kDrawnAnew = BattleCore::BattleParamFuncIdDef::StartRandomSkillCnt;

Mode ModeOfBattle() { return BattleSys::Instance().DataMgr.ChapterType(); }

// The kind of redraw that the battle allows in this mode; 0: none.
uint32_t ReRandType() {
  constexpr uint32_t kOfModes = 3, kOfReplicas = 4;
  switch (ModeOfBattle()) {
    case Mode::CHAPTER_TYPE_WORLD_BOSS:
    case Mode::CHAPTER_TYPE_ELEMENT_TOWER:
    case Mode::CHAPTER_TYPE_CROSS_WORLD_BOSS:
    case Mode::CHAPTER_TYPE_LEAGUE_BOSS: return kOfModes;
    case Mode::CHAPTER_TYPE_REPLICA: return kOfReplicas;
    default: return 0;
  }
}

int32_t SecondsToLook() { return ParamConfigMgr::Instance().GetIntParam(::FuncIdDef::RandomSkillAutoPlayBattle); }

}  // namespace

void BattleChapterRandomSkillUI::BindMemberProperty() {
  m_topCurrencyBar = CreateWidgetByType<CurrencyDisplayBlock>(m_tfCurrency);
  m_topCurrencyBar->SetShowType(CurrencyType::CURRENCY_DIAMOND);
}

void BattleChapterRandomSkillUI::RegisterEvent() { AddMoneyEvent<&BattleChapterRandomSkillUI::RefreshCost>(); }

void BattleChapterRandomSkillUI::OnCreate() {
  constexpr int32_t kTitle = 20090017;
  SetFit(m_rectContainer, true, 0, true);
  m_textTitle->SetText(TextConfigMgr::GetText(kTitle));
  EveryReal<&BattleChapterRandomSkillUI::OnSecond>("OnUpdateStartBattleTime", 1);
  // It comes where he has just tapped to begin the battle: he pays for no other skills before he has seen these.
  UISys::Mgr().SetNewlyPaid(m_btnRandom->GetNode());
}

void BattleChapterRandomSkillUI::UpdateRandomSkillData(const BattleCore::RandomBuildNormalData& offer) {
  if (offer.GID == m_gid) return;  // an offer is sent again until it is answered
  m_pause.Hold();
  m_gid = offer.GID;
  m_lastTime = SecondsToLook();
  m_statData.Refresh(0);
  ShowSkills(std::vector<uint32_t>(offer.BuildIDs.begin(), offer.BuildIDs.end()));
  RefreshCost();
  OnSecond();
}

// The count-down stands still while it isn't certain whether the player has paid: nobody pays for skills that he
// doesn't get. While he reads something else, or has no line, it begins anew.
void BattleChapterRandomSkillUI::OnSecond() {
  constexpr int32_t kLeft = 20090018;
  if (m_isAsking) return;
  if (!UISys::Mgr().IsInReach(ClassName()) || !GameClient::Instance().IsEntered()) m_lastTime = SecondsToLook();
  if (m_lastTime < 1) return OnClickStartBtn();
  m_textLastTime->SetText(G::R(kLeft, --m_lastTime));
}

void BattleChapterRandomSkillUI::OnClickStartBtn() {
  if (m_isAsking || HasPaid()) return;
  ShownBattle().LearnAllRandomSkill(m_gid);
  Close();
}

// --- The skills, by their owners

void BattleChapterRandomSkillUI::ShowSkills(std::span<const uint32_t> offered) {
  const auto& actors = m_statData.ActorDataList();
  if (!m_playerActor) {
    m_playerActor = CreateWidgetByPrefab<BattlePauseSkillActorItem>(m_itemActorSkillInfo, m_tfActorInfoNode);
    m_playerActor->InitGamePlayer(m_statData.RoleId());
  }
  std::vector<BattlePauseSkillData> ofHero, ofNobody;
  std::vector<std::vector<BattlePauseSkillData>> ofActors(actors.size());
  for (const BattlePauseSkillData& build : LearnedBuilds(m_statData, offered)) {
    const BuildOwner owner = OwnerOf(build);
    if (owner.isHero) ofHero.push_back(build);
    if (!owner.isHero && owner.plant == 0) ofNobody.push_back(build);
    for (size_t i = 0; i < actors.size(); ++i) {
      if (owner.plant != 0 && actors[i].Id == owner.plant) ofActors[i].push_back(build);
    }
  }
  m_playerActor->ShowSkills(ofHero);
  ShowAll(m_plantList, actors, m_tfActorInfoNode, m_itemActorSkillInfo,
          [&](auto& item, auto& actor, int32_t place) {
            item.Init(actor);
            item.ShowSkills(ofActors[static_cast<size_t>(place)]);
          });
  m_goGlobalSkillScroll->SetActive(!ofNobody.empty());
  ShowAll(m_globalSkillItem, ofNobody, m_tfInfoContent, m_itemSkill, &BattlePauseSkillItem::Init);
}

// --- Other skills, for money

void BattleChapterRandomSkillUI::RefreshCost() {
  const BattleCore::BattlePlayer* player = OwnBattlePlayer();
  const auto* limit = player ? player->Context().playerMgr->GetFreqLimitCfg(kDrawnAnew) : nullptr;
  m_ladderPriceCfg = nullptr;
  m_goCost->SetActive(false);
  if (ReRandType() == 0 || !limit) return;
  const int32_t used = BattleCore::GetReRandSkillCnt(*player, ToInt(kDrawnAnew));
  m_isRandMax = used >= limit->totalCnt;
  m_btnRandom->SetActive(!m_isRandMax);
  m_ladderPriceCfg = LadderPriceCfgMgr::Instance().GetLadderPriceCfg(limit->priceLadderId, used + 1);
  m_goCost->SetActive(m_ladderPriceCfg != nullptr);
  if (!m_ladderPriceCfg) return;
  const auto type = static_cast<CurrencyType>(m_ladderPriceCfg->CurrencyType);
  const auto price = static_cast<uint32_t>(m_ladderPriceCfg->CurrencyNum);
  const bool isEnough = ActorHelper::CheckCurrencyEnough(type, price, false);
  UISpriteHelper::SetSprite(m_imgCost, UICommonCfg::GetCurrencyIconName(type));
  m_textCostCnt->SetText(isEnough ? std::to_string(price) : Colored(House::Missing.On(*m_textCostCnt), price));
}

void BattleChapterRandomSkillUI::OnClickRandomBtn() {
  constexpr int32_t kNoneLeft = 21001045, kNoPrice = 21001046;
  if (m_isAsking || m_paidGid == m_gid) return;  // the new skills are on their way
  if (m_isRandMax) return ShowTip(kNoneLeft);
  if (!m_ladderPriceCfg) return ShowTip(kNoPrice);
  const auto money = static_cast<CurrencyType>(m_ladderPriceCfg->CurrencyType);
  const auto price = static_cast<uint32_t>(m_ladderPriceCfg->CurrencyNum);
  if (!ActorHelper::CheckCurrencyEnough(money, price, true)) return;
  m_isAsking = true;
  BattleNetMgr::Instance().BattleReRandomAllSkillReq(
      ToInt(ModeOfBattle()), {[money] { return CurPlayer()->GetMoney(money); }, price},
      Delegate<void(bool)>::Fn(this, [this](bool) { m_isAsking = false; }));
}

bool BattleChapterRandomSkillUI::HasPaid() const {
  return m_paidGid != m_gid && BattleSys::Instance().Offers.IsDue(BattleOffers::Paid::Skills);
}

// Once other skills are paid, the battle draws them. It has to run for that, and the new offer comes by itself.
void BattleChapterRandomSkillUI::OnUpdate() {
  if (!HasPaid()) return;
  m_paidGid = m_gid;
  ShownBattle().ReRandSkill(ReRandType(), m_gid);
  m_pause.LetGo();
}
