#include "program/shell/game_lists.h"

#include <sstream>

namespace {
// The orders are complete already: who hasn't come yet is left out. Who isn't named here comes last, by name.
constexpr char kSystems[] = R"(
  BehaviourSingleSystem CameraFirstLateUpdate DebugSys UISys DataCenterSys AudioSys EffectSys ActorManager
  InPutSys BattleSys BattleCoreSys HeadDataMgr FriendMgr PlayerRankDataMgr ChatSys UnlockUIController
  WelfareDataMgr LoginRewardDataMgr ForceGuideCtrl WorldBossDataMgr CrossWorldBossDataMgr BeginnerGuideDataMgr
  ResLevelDataMgr DropItemMgr HolidayActDataMgr GameClubDataMgr GreatAdventureDataMgr AutoCombatDataMgr
  TimeLuckDataMgr DouYinDataMgr AdFreeCardDataMgr FrameSpriteManager GunDataMgr PersonSettingDataMgr TeamSys
  BattleEmojiDataMgr ClimbTowerDataMgr MapGridItemMgr BattleSkillPlayMgr BattleResultDataMgr FuWenDataMgr
  ElementTowerDataMgr EliteChallengeDataMgr LeagueDataMgr PvpChallengeDataMgr EmTeamworkDataMgr CobrandDataMgr
)";

constexpr char kModules[] = R"(
  ShopNetMgr ShopDataMgr BoxNetMgr PlayerRankNetMgr HeadNetMgr FuncOpenMgr MailDataMgr EmojiNetMgr WelfareNetMgr
  ServiceNetMgr ServiceDataMgr PersonSettingNetMgr QuestionnaireDataMgr LoginRewardNetMgr BindAccountActNetMgr
  PingLunActNetMgr FBActNetMgr TourDataMgr TourNetMgr TalentMgr SelectChapterDataMgr MonthlyCardDataMgr
  MonthlyCardNetMgr KeepSkillNetMgr ForceGuideSys BeginnerGuideNetMgr WorldBossNetMgr CrossWorldBossNetMgr
  ChallengeNetMgr ResLevelNetMgr UpPoolNetMgr VIPNetMgr VIPDataMgr JingJieSysDataMgr JingJieSysNetMgr
  DanYaoDataMgr DanYaoNetMgr SevenDayHappyDataMgr NewServerRevelryDataMgr OptionalGiftDataMgr UpPoolDataMgr
  ChallengeDataMgr HolidayActNetMgr GameClubNetMgr GreatAdventureNetMgr MiniSubscribeNetMgr TimeLuckNetMgr
  WishingWellDataMgr WishingWellNetMgr MainActivityDataMgr YongPanNetMgr YongPanDataMgr CommonDataMgr
  CommonNetMgr ShareNetMgr DouYinNetMgr AdFreeCardNetMgr ImmortalCelebrationNetMgr ImmortalCelebrationDataMgr
  TeamRecommendNetMgr ItemComposeNetMgr ChapterNetMsgMgr GunNetMgr MissionNetMgr MissionDataMgr TuJianNetMgr
  TuJianDataMgr TiLiZhanLingDataMgr TiLiZhanLingNetMgr FirstChargeDataMgr TeamworkNetMgr PrivilegeDataMgr
  PetDataMgr PetNetMgr BattleEmojiNetMgr ClimbTowerNetMgr BianShenNetMgr LuckWheelNetMgr LuckWheelDataMgr
  PlantNetMgr DrawCardDataMgr DrawCardNetMgr NatureCallDataMgr NatureCallNetMgr KeYinNetMgr KeYinDataMgr
  BuJiZhanDataMgr BuJiZhanNetMgr AoShuDataMgr AoShuNetMgr SquareTurnTableNetMgr FuWenNetMgr ElementTowerNetMgr
  ShengWuDataMgr ShengWuNetMgr SerialGiftDataMgr SerialGiftNetMgr StoreCommentDataMgr StoreCommentNetMgr
  EliteChallengeNetMgr HomeNetMgr HomeDataMgr CelebrationTurnTableNetMgr KZPShareNetMgr StarSkyWishDataMgr
  StarSkyWishNetMgr FashionNetMgr CelebrationDataMgr CelebrationNetMgr DaoKeMgr CatacombsTreasureNetMgr
  LeagueNetMgr PvpChallengeNetMgr EmTeamworkNetMgr LuckyLeiChongDataMgr LuckyLeiChongNetMgr MiniGamePlayDataMgr
  SaveDiscountsDataMgr SaveDiscountsNetMgr RedNodeNetMgr RedNodeDataMgr FuncOpenNetMgr FuncOpenDataMgr
  CobrandNetMgr PlantExcWeaponNetMgr
)";

constexpr char kControllers[] = R"(
  LoginUIController InputUIController LoadingUIController GameMainUIController WaittingUIController
  ConfirmUIContrller BattleUIController RelayBattleUIController CommonUIController PlayerRankUIController
  FriendUIController ChatUIController RoleStyleSettingUIController UserPrivacyUIController MailUIController
  WelfareUIController SpringGameActUIController ShopUIController FuncOpenUIController ScenarioUIController
  JingJieUIController ThreeStarUIController EquipUIController MissionUIController TuJianUIController
  FashionUIController TeamUIController ShengWuController LuckWheelUIController PlantUIController
  DrawCardUIController FuWenUIController ElementTowerUIController PetUIController HolidayActUIController
  ImmortalCelebrationUIController HomeUIContrller BianShenUIController PvpUIController LeagueUIController
  CustomerServiceController CobrandUIController
)";

template <class Part>
std::vector<typename GameParts<Part>::Entry> InOrder(const char* order) {
  auto left = GameParts<Part>::All();
  std::vector<typename GameParts<Part>::Entry> parts;
  std::istringstream names(order);
  for (std::string name; names >> name;) {
    if (auto found = left.extract(name)) parts.push_back(found.mapped());
  }
  for (const auto& [name, entry] : left) parts.push_back(entry);
  return parts;
}
}  // namespace

std::vector<GameParts<ILogicSys>::Entry> GameSystems() { return InOrder<ILogicSys>(kSystems); }
std::vector<GameParts<IDataCenterModule>::Entry> GameModules() { return InOrder<IDataCenterModule>(kModules); }
std::vector<GameParts<IUiController>::Entry> GameControllers() { return InOrder<IUiController>(kControllers); }
