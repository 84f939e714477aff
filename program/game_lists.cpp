/*
 * Names the classes that make up the game, so that the code that runs them needn't know them.
 * Systems and modules are handed out as fixed lists, which GameLogicMain passes to GameApp and
 * DataCenterSys when it starts; controllers and windows are registered by calls instead. The two
 * lists meet in DataCenterSys, which is a system itself and holds the modules. A class that is
 * missing here still compiles, but it isn't run or found through these lists.
 */
#include "program/game_lists.h"

#include "client/actor/actor_manager.h"
#include "client/audio/audio_sys.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/control/auto_combat_data_mgr.h"
#include "client/battle/control/battle_result_data_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "client/effect/effect_sys.h"
#include "client/login/login_ui_controller.h"
#include "client/unlock/unlock_ui_controller.h"
#include "core/singleton/behaviour_single_system.h"
#include "features/announcement/game_world_tip.h"
#include "features/battle_bars/battle_bars.h"
#include "features/battle_main/battle_main_window.h"
#include "features/battle_result/battle_result_window.h"
#include "features/chat/chat_ui_controller.h"
#include "features/chat/chat_windows.h"
#include "features/friend/friend_windows.h"
#include "features/mail/mail_data_mgr.h"
#include "features/mail/mail_windows.h"
#include "features/main_screen/game_main_ui.h"
#include "features/skill_offer/skill_offer.h"
#include "game/chat/chat_sys.h"
#include "game/chat/emoji.h"
#include "game/data/box_net_mgr.h"
#include "game/data/common_net_mgr.h"
#include "game/data/red_node_mgr.h"
#include "game/friends/friend_mgr.h"
#include "game/func_open/func_open_data_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/later/later_features.h"
#include "game/player/player_parts.h"
#include "ui/confirm/confirm_ui_contrller.h"
#include "ui/function/func_open_ui.h"
#include "ui/item/item_tips_ui.h"
#include "ui/item_source/get_item_tips_ui.h"
#include "ui/loading/loading_ui_controller.h"
#include "ui/player_card/player_detail_ui.h"
#include "ui/popup/common_ui_controller.h"
#include "ui/ranking/comm_rank_reward_ui.h"
#include "ui/reward/show_reward.h"
#include "ui/social/main_give_like_tips_ui.h"
#include "ui/tip/tip_windows.h"
#include "ui/waiting/waitting_ui_controller.h"
#include "ui/window/ui_sys.h"

// The list is static, so the span stays valid after the return and the caller has nothing to keep
// or free. Being constexpr, it is ready before any code runs and doesn't depend on the order in
// which other static objects are built.
std::span<const GameApp::SystemEntry> GameSystems() {
  // DataCenterSys stands fifth, after UISys and before AudioSys, so whatever it does for its
  // modules in its turn comes before the turn of BattleSys, HeadDataMgr and the other systems
  // behind it. Moving it shifts all modules at once.
  static constexpr auto kSystems = GameApp::ListOf<
      BehaviourSingleSystem, CameraFirstLateUpdate, DebugSys, UISys, DataCenterSys, AudioSys, EffectSys,
      ActorManager, InPutSys, BattleSys, BattleCoreSys, HeadDataMgr, FriendMgr, PlayerRankDataMgr, ChatSys,
      UnlockUIController, WelfareDataMgr, LoginRewardDataMgr, ForceGuideCtrl, WorldBossDataMgr,
      CrossWorldBossDataMgr, BeginnerGuideDataMgr, ResLevelDataMgr, DropItemMgr, HolidayActDataMgr,
      GameClubDataMgr, GreatAdventureDataMgr, AutoCombatDataMgr, TimeLuckDataMgr, DouYinDataMgr, AdFreeCardDataMgr,
      FrameSpriteManager, GunDataMgr, PersonSettingDataMgr, TeamSys, BattleEmojiDataMgr, ClimbTowerDataMgr,
      MapGridItemMgr, BattleSkillPlayMgr, BattleResultDataMgr, FuWenDataMgr, ElementTowerDataMgr,
      EliteChallengeDataMgr, LeagueDataMgr, PvpChallengeDataMgr, EmTeamworkDataMgr, CobrandDataMgr>();
  return kSystems;
}

// No class stands both here and in GameSystems(); one in both would get its turn twice. Some
// features are split between the two: HeadDataMgr is a system while HeadNetMgr is a module, and
// the same goes for the pairs of WorldBoss, League and Cobrand. Look through both lists before
// adding a class.
std::span<const DataCenterSys::ModuleOf> GameModules() {
  // Pairs have no common order: ShopNetMgr comes before ShopDataMgr, but MonthlyCardDataMgr before
  // MonthlyCardNetMgr. Sorting or tidying the list would therefore change who has his turn first.
  static constexpr auto kModules = DataCenterSys::ListOf<
      ShopNetMgr, ShopDataMgr, BoxNetMgr, PlayerRankNetMgr, HeadNetMgr, FuncOpenMgr, MailDataMgr, EmojiNetMgr,
      WelfareNetMgr, ServiceNetMgr, ServiceDataMgr, PersonSettingNetMgr, QuestionnaireDataMgr, LoginRewardNetMgr,
      BindAccountActNetMgr, PingLunActNetMgr, FBActNetMgr, TourDataMgr, TourNetMgr, TalentMgr,
      SelectChapterDataMgr, MonthlyCardDataMgr, MonthlyCardNetMgr, KeepSkillNetMgr, ForceGuideSys,
      BeginnerGuideNetMgr, WorldBossNetMgr, CrossWorldBossNetMgr, ChallengeNetMgr, ResLevelNetMgr, UpPoolNetMgr,
      VIPNetMgr, VIPDataMgr, JingJieSysDataMgr, JingJieSysNetMgr, DanYaoDataMgr, DanYaoNetMgr,
      SevenDayHappyDataMgr, NewServerRevelryDataMgr, OptionalGiftDataMgr, UpPoolDataMgr, ChallengeDataMgr,
      HolidayActNetMgr, GameClubNetMgr, GreatAdventureNetMgr, MiniSubscribeNetMgr, TimeLuckNetMgr,
      WishingWellDataMgr, WishingWellNetMgr, MainActivityDataMgr, YongPanNetMgr, YongPanDataMgr, CommonDataMgr,
      CommonNetMgr, ShareNetMgr, DouYinNetMgr, AdFreeCardNetMgr, ImmortalCelebrationNetMgr,
      ImmortalCelebrationDataMgr, TeamRecommendNetMgr, ItemComposeNetMgr, ChapterNetMsgMgr, GunNetMgr,
      MissionNetMgr, MissionDataMgr, TuJianNetMgr, TuJianDataMgr, TiLiZhanLingDataMgr, TiLiZhanLingNetMgr,
      FirstChargeDataMgr, TeamworkNetMgr, PrivilegeDataMgr, PetDataMgr, PetNetMgr, BattleEmojiNetMgr,
      ClimbTowerNetMgr, BianShenNetMgr, LuckWheelNetMgr, LuckWheelDataMgr, PlantNetMgr, DrawCardDataMgr,
      DrawCardNetMgr, NatureCallDataMgr, NatureCallNetMgr, KeYinNetMgr, KeYinDataMgr, BuJiZhanDataMgr,
      BuJiZhanNetMgr, AoShuDataMgr, AoShuNetMgr, SquareTurnTableNetMgr, FuWenNetMgr, ElementTowerNetMgr,
      ShengWuDataMgr, ShengWuNetMgr, SerialGiftDataMgr, SerialGiftNetMgr, StoreCommentDataMgr, StoreCommentNetMgr,
      EliteChallengeNetMgr, HomeNetMgr, HomeDataMgr, CelebrationTurnTableNetMgr, KZPShareNetMgr,
      StarSkyWishDataMgr, StarSkyWishNetMgr, FashionNetMgr, CelebrationDataMgr, CelebrationNetMgr, DaoKeMgr,
      CatacombsTreasureNetMgr, LeagueNetMgr, PvpChallengeNetMgr, EmTeamworkNetMgr, LuckyLeiChongDataMgr,
      LuckyLeiChongNetMgr, MiniGamePlayDataMgr, SaveDiscountsDataMgr, SaveDiscountsNetMgr, RedNodeNetMgr,
      RedNodeDataMgr, FuncOpenNetMgr, FuncOpenDataMgr, CobrandNetMgr, PlantExcWeaponNetMgr>();
  return kModules;
}

// Works on the UISys that is passed in and not on UISys::Mgr(), so it can be called while that one
// is still being set up. A controller doesn't bring its windows along: chat, for example, needs
// ChatUIController here and RegisterChatWindows below.
void RegisterGameControllers(UISys& uiSys) {
  uiSys.RegisterController<BattleMainUIController>();
  uiSys.RegisterController<LoginUIController>();
  uiSys.RegisterController<LoadingUIController>();
  uiSys.RegisterController<GameMainUIController>();
  uiSys.RegisterController<WaittingUIController>();
  uiSys.RegisterController<ConfirmUIContrller>();
  uiSys.RegisterController<CommonUIController>();
  uiSys.RegisterController<MailUIController>();
  uiSys.RegisterController<FriendUIController>();
  uiSys.RegisterController<ChatUIController>();
  uiSys.RegisterController<UserPrivacyUIController>();
  uiSys.RegisterController<FuncOpenUIController>();
  uiSys.RegisterController<BattleBarsUIController>();
  uiSys.RegisterController<SkillOfferUIController>();
  uiSys.RegisterController<BattleResultController>();
}

// Each call covers the windows of one feature or one part of the interface, so a new window in a
// known group needs no change here, while a new group needs a line of its own. Some groups, such
// as the tips and the rankings, have windows but no controller of that name above.
void RegisterGameWindows() {
  RegisterBattleMainWindows();
  RegisterBattleBarsWindows();
  RegisterSkillOfferWindows();
  RegisterConfirmWindows();
  RegisterFunctionWindows();
  RegisterItemSourceWindows();
  RegisterItemWindows();
  RegisterPlayerCardWindows();
  RegisterPopupWindows();
  RegisterRankingWindows();
  RegisterRewardWindows();
  RegisterSocialWindows();
  RegisterTipWindows();
  RegisterWaitingWindows();
  RegisterLoadingWindows();
  RegisterLoginWindows();
  RegisterAnnouncementWindows();
  RegisterChatWindows();
  RegisterFriendWindows();
  RegisterMailWindows();
  RegisterMainScreenWindows();
  RegisterBattleResultWindows();
}
