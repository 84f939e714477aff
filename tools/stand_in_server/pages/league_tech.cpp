// A league's research: members pay for their own skills, the league for those of all.
#include "config/rows/league.h"
#include "game/tables/league_config_mgr.h"
#include "tools/stand_in_server/battle_skills.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/leagues.h"

namespace stand_in {
namespace {
// One object serves all players. It holds no research of its own but looks it up through Leagues
// on each call, so a level raised by Research counts in the next Equip or Strength.
class LeagueTech {
 public:
  explicit LeagueTech(GameServer& server) : m_server(server), m_leagues(Leagues::Of(server)) {}

  void Research(uint32_t id) {
    const auto skill = Known(LeagueTables().GetLeagueSkillBaseConfig(id), "there is no such skill");
    // Skills of type 1 are kept with the player and need no rank. The others sit in the league's
    // own list, so a deputy or higher must ask.
    if (skill->SkillType == 1) {
      Leagues::Role& me = m_leagues.Mine();
      Raise(*skill, me.PersonSkillList, me.PersonSkillCnt);
      return m_leagues.TellRole();
    }
    m_leagues.Require(Leagues::kDeputy);
    net::LeagueSkillData& all = *m_leagues.Need().Data->LeagueSkillData;
    Raise(*skill, all.LeagueSkillList, all.LeagueSkillCnt);
    m_leagues.TellChanges();
  }
  // What research gives to plants of an element and brings into battles.
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    constexpr auto kOfElement = static_cast<uint32_t>(ResDef::ExtraAttrTargetType::SAME_ESSENCE_TYPE);
    constexpr uint32_t kPlants = 1;
    // Each level can bring something into battle through its BattleBuildId, but only levels aimed
    // at plants add attributes, and those only for their own element.
    for (const auto& level : Learned()) {
      Learn(fighter, level->BattleBuildId);
      if (level->TargetType == kPlants)
        GiveToPlants(fighter, {.Type = kOfElement, .MagicType = level->ElementType}, level->Attr);
    }
  }
  uint32_t Strength() {
    uint32_t strength = 0;
    for (const auto& level : Learned()) strength += level->LeagueFightVal;
    return strength;
  }

 private:
  // The research levels that the player and his league have reached.
  RowList<ResDef::LeagueSkillUpLevelConfig> Learned() {
    RowList<ResDef::LeagueSkillUpLevelConfig> levels;
    const auto add = [&](const auto& skills, auto count) {
      for (size_t i = 0; i < static_cast<size_t>(count); ++i) {
        // A skill whose level has no row in the tables is left out, so callers may use the rows
        // without a null check.
        const auto level = LeagueTables().GetLeagueSkillUpLevelConfig(skills[i]->SkillID, skills[i]->SkillLevel);
        if (level) levels.push_back(level);
      }
    };
    add(m_leagues.Mine().PersonSkillList, m_leagues.Mine().PersonSkillCnt);
    // A player without a league still has his personal skills, so only the league's part is
    // skipped.
    League* own = m_leagues.Own();
    if (own) add(own->Data->LeagueSkillData->LeagueSkillList, own->Data->LeagueSkillData->LeagueSkillCnt);
    return levels;
  }
  // Works on either list. The checks and the payment come before the first write, so a refusal
  // leaves list and count as they were.
  template <class List, class Count>
  void Raise(const ResDef::LeagueSkillBaseConfig& skill, List& known, Count& count) {
    // Gives the skill's place, or count when it is not known yet.
    const auto find = [&](uint32_t id) {
      size_t at = 0;
      while (at < static_cast<size_t>(count) && known[at]->SkillID != id) ++at;
      return at;
    };
    const size_t at = find(skill.SkillID);
    // An unknown skill starts at 1. With a LevelLimit of 5, a skill at 4 goes to 5, while one at 5
    // would need 6, gets no row and is refused.
    const uint32_t next = at == static_cast<size_t>(count) ? 1 : known[at]->SkillLevel + 1;
    const auto level =
        next > skill.LevelLimit ? nullptr : LeagueTables().GetLeagueSkillUpLevelConfig(skill.SkillID, next);
    RefuseUnless(level != nullptr, kHighest);
    RefuseUnless(m_leagues.Need().Base().Level >= static_cast<int32_t>(level->NeedLeagueLevel), kTooLow);
    // An id of 0 is an unused place and asks for nothing. The others are looked up in the same
    // list that is being raised.
    for (uint32_t before : skill.PreSkillIdList) {
      const size_t place = before == 0 ? 0 : find(before);
      const bool isThere = before == 0 || (place < static_cast<size_t>(count) &&
                                           known[place]->SkillLevel >= level->NeedPreSkillLevel);
      Require(isThere, "another skill comes first");
    }
    PayFor(*level);
    // A new skill takes the place after the last: with 3 known, at is 3 and count becomes 4.
    if (at == static_cast<size_t>(count)) ++count;
    known[at]->SkillID = skill.SkillID;
    known[at]->SkillLevel = next;
  }
  void PayFor(const ResDef::LeagueSkillUpLevelConfig& level) {
    constexpr uint32_t kLeagueMoney = 25;  // the league's own
    if (level.UpLevelCostMoneyType != kLeagueMoney)
      return Pay(m_server, {level.UpLevelCostMoneyType, level.UpLevelCostMoneyCnt, level.UpLevelCostItemID,
                            level.UpLevelCostItemNum});
    // A reference, so that the league itself pays. The amount is unsigned and would wrap round if
    // it were taken without the check.
    uint32_t& money = m_leagues.Need().Base().LeagueMoney;
    RefuseUnless(money >= level.UpLevelCostMoneyCnt, kNoMoney);  // another deputy may just have spent it
    money -= level.UpLevelCostMoneyCnt;
  }

  GameServer& m_server;
  Leagues& m_leagues;
};
}  // namespace

void Page_league_tech(GameServer& server) {
  // The handlers below share this object and keep it alive through their copies of the pointer.
  const auto tech = std::make_shared<LeagueTech>(server);
  AddToBattle(server, [=](auto& fighter) { tech->Equip(fighter); });
  server.AddStrength([=] { return tech->Strength(); });
  Answer<net::CSLeagueSkillLevelUpReq, net::CSLeagueSkillLevelUpRes>(
      server, [=](const auto& asked, auto&) { tech->Research(asked.SkillID); });
}

}  // namespace stand_in
