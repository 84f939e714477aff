/*
 * Turns three fixed lists of names into the order in which the game's systems, modules and
 * controllers run. InOrder looks each name up among the parts that rooms have added, takes these
 * first and puts the rest behind them. StartSystems in game_logic.cpp asks for the results once
 * and hands them to DataCenterSys, UISys and GameApp. The rooms must have been called before, as
 * OpenGameLayouts and OpenStartupLayouts do, or the first name listed is already an error.
 */
#include "program/shell/game_lists.h"

#include <sstream>

namespace {
// All systems start in this order, are called in it in each frame, and forget the player in it at logout. So a
// system may use those above it when it starts. Don't change the order, and add a system only if it needs a
// certain place: all that aren't named here follow by name.
constexpr char kSystems[] = R"(
  BehaviourSingleSystem CameraFirstLateUpdate DebugSys UISys DataCenterSys AudioSys EffectSys ActorManager
  InPutSys BattleSys BattleCoreSys HeadDataMgr FriendMgr PlayerRankDataMgr ChatSys UnlockUIController
  WelfareDataMgr LoginRewardDataMgr ForceGuideCtrl WorldBossDataMgr CrossWorldBossDataMgr BeginnerGuideDataMgr
  ResLevelDataMgr HolidayActDataMgr GameClubDataMgr GreatAdventureDataMgr AutoCombatDataMgr TimeLuckDataMgr
  DouYinDataMgr AdFreeCardDataMgr GunDataMgr PersonSettingDataMgr TeamSys BattleEmojiDataMgr ClimbTowerDataMgr
  MapGridItemMgr BattleResultDataMgr FuWenDataMgr ElementTowerDataMgr EliteChallengeDataMgr LeagueDataMgr
  PvpChallengeDataMgr EmTeamworkDataMgr CobrandDataMgr
)";

// The same rule holds as for the systems: a module named here comes before those that aren't. This
// is one raw string, so a remark written between the names would itself be read as names, and
// InOrder would throw.
constexpr char kModules[] = R"(
  ShopNetMgr ShopDataMgr BoxNetMgr PlayerRankNetMgr HeadNetMgr FuncOpenMgr MailDataMgr EmojiNetMgr WelfareNetMgr
  ServiceDataMgr PersonSettingNetMgr QuestionnaireDataMgr LoginRewardNetMgr BindAccountActNetMgr PingLunActNetMgr
  FBActNetMgr TourDataMgr TourNetMgr TalentMgr SelectChapterDataMgr MonthlyCardDataMgr MonthlyCardNetMgr
  KeepSkillNetMgr ForceGuideSys BeginnerGuideNetMgr WorldBossNetMgr ChallengeNetMgr ResLevelNetMgr UpPoolNetMgr
  VIPNetMgr VIPDataMgr JingJieSysDataMgr JingJieSysNetMgr DanYaoDataMgr DanYaoNetMgr SevenDayHappyDataMgr
  NewServerRevelryDataMgr OptionalGiftDataMgr UpPoolDataMgr ChallengeDataMgr HolidayActNetMgr GameClubNetMgr
  GreatAdventureNetMgr MiniSubscribeNetMgr TimeLuckNetMgr YongPanNetMgr YongPanDataMgr CommonDataMgr CommonNetMgr
  ShareNetMgr DouYinNetMgr AdFreeCardNetMgr ImmortalCelebrationNetMgr ImmortalCelebrationDataMgr GunNetMgr
  MissionNetMgr MissionDataMgr TuJianNetMgr TuJianDataMgr TiLiZhanLingDataMgr TiLiZhanLingNetMgr
  FirstChargeDataMgr TeamworkNetMgr PrivilegeDataMgr PetDataMgr PetNetMgr BattleEmojiNetMgr ClimbTowerNetMgr
  BianShenNetMgr LuckWheelNetMgr LuckWheelDataMgr PlantNetMgr DrawCardDataMgr DrawCardNetMgr NatureCallDataMgr
  NatureCallNetMgr KeYinNetMgr KeYinDataMgr BuJiZhanDataMgr BuJiZhanNetMgr AoShuDataMgr AoShuNetMgr
  SquareTurnTableNetMgr FuWenNetMgr ElementTowerNetMgr ShengWuDataMgr ShengWuNetMgr SerialGiftDataMgr
  SerialGiftNetMgr StoreCommentDataMgr EliteChallengeNetMgr HomeNetMgr HomeDataMgr CelebrationTurnTableNetMgr
  KZPShareNetMgr StarSkyWishDataMgr StarSkyWishNetMgr FashionNetMgr CelebrationNetMgr DaoKeMgr
  CatacombsTreasureNetMgr LeagueNetMgr PvpChallengeNetMgr LuckyLeiChongDataMgr LuckyLeiChongNetMgr
  MiniGamePlayDataMgr SaveDiscountsDataMgr RedNodeNetMgr RedNodeDataMgr FuncOpenNetMgr FuncOpenDataMgr
  CobrandNetMgr PlantExcWeaponNetMgr
)";

// Each name has to match, letter for letter, the one under which a room adds the controller,
// ConfirmUIContrller included. Who renames a controller has to change both places together.
constexpr char kControllers[] = R"(
  LoginUIController InputUIController LoadingUIController GameMainUIController WaittingUIController
  ConfirmUIContrller BattleUIController RelayBattleUIController CommonUIController PlayerRankUIController
  FriendUIController ChatUIController RoleStyleSettingUIController UserPrivacyUIController MailUIController
  SpringGameActUIController ShopUIController FuncOpenUIController ScenarioUIController JingJieUIController
  ThreeStarUIController EquipUIController MissionUIController TuJianUIController FashionUIController
  ShengWuController LuckWheelUIController PlantUIController DrawCardUIController ElementTowerUIController
  PetUIController HolidayActUIController ImmortalCelebrationUIController BianShenUIController PvpUIController
  CobrandUIController
)";

// For example, if rooms add A, B and C and the order is "C A", the result is C, A, B. An empty
// order would give all parts by name.
template <class Part>
std::vector<typename GameParts<Part>::Entry> InOrder(const char* order) {
  // A copy, because parts are taken out of it below. The registry itself stays whole, so a further
  // call gives the same result.
  auto left = GameParts<Part>::All();
  std::vector<typename GameParts<Part>::Entry> parts;
  // Reading with >> splits at spaces and line breaks alike, so the layout of the lists doesn't
  // matter.
  std::istringstream names(order);
  for (std::string name; names >> name;) {
    // Taking the entry out, not just finding it, keeps it from being added again by the loop over
    // the rest. It also means that a name listed twice isn't found the second time, and throws.
    auto found = left.extract(name);
    if (!found) throw GameError("game_lists.cpp names " + name + ", which no room adds");
    parts.push_back(found.mapped());
  }
  // Whatever is still here was named nowhere, so a new part runs without any change to the lists.
  for (const auto& [name, entry] : left) parts.push_back(entry);
  return parts;
}
}  // namespace

std::vector<GameParts<ILogicSys>::Entry> GameSystems() { return InOrder<ILogicSys>(kSystems); }
std::vector<GameParts<IDataCenterModule>::Entry> GameModules() { return InOrder<IDataCenterModule>(kModules); }
std::vector<GameParts<IUiController>::Entry> GameControllers() { return InOrder<IUiController>(kControllers); }
