// Features that are still to come: each is an empty class of its final name, so the game already runs them in
// their place. A feature that arrives takes its line out of here; callers then include its own header.
#pragma once

#include <string>

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBuyBoxData;
}

// Logic systems.
struct DebugSys : BaseLogicSys<DebugSys> {};
struct InPutSys : BaseLogicSys<InPutSys> {};
struct HeadDataMgr : BaseLogicSys<HeadDataMgr> {
  bool IsStyleBtnRedViewedOnce = false;
  void OnLoginData() {}
};
struct PlayerRankDataMgr : BaseLogicSys<PlayerRankDataMgr> {};
struct WelfareDataMgr : BaseLogicSys<WelfareDataMgr> {
  bool HasToBeShowTargetGiftUI() const { return false; }
  uint32_t TryDequeueToBeShowTargetGiftEntry() { return 0; }  // a gift's id, 0: none
};
struct LoginRewardDataMgr : BaseLogicSys<LoginRewardDataMgr> {};
struct ForceGuideCtrl : BaseLogicSys<ForceGuideCtrl> {};
struct WorldBossDataMgr : BaseLogicSys<WorldBossDataMgr> {};
struct CrossWorldBossDataMgr : BaseLogicSys<CrossWorldBossDataMgr> {};
struct BeginnerGuideDataMgr : BaseLogicSys<BeginnerGuideDataMgr> {};
struct ResLevelDataMgr : BaseLogicSys<ResLevelDataMgr> {};
struct DropItemMgr : BaseLogicSys<DropItemMgr> {};
struct HolidayActDataMgr : BaseLogicSys<HolidayActDataMgr> {};
struct GameClubDataMgr : BaseLogicSys<GameClubDataMgr> {};
struct GreatAdventureDataMgr : BaseLogicSys<GreatAdventureDataMgr> {};
struct TimeLuckDataMgr : BaseLogicSys<TimeLuckDataMgr> {};
struct DouYinDataMgr : BaseLogicSys<DouYinDataMgr> {
  std::string CardId;       // the push card that brought the player here
  uint32_t CardJumpID = 0;  // where it leads; 0: nowhere
  uint32_t GetCardJumpID() const { return CardJumpID; }
};
struct AdFreeCardDataMgr : BaseLogicSys<AdFreeCardDataMgr> {};
struct FrameSpriteManager : BaseLogicSys<FrameSpriteManager> {};
struct GunDataMgr : BaseLogicSys<GunDataMgr> {};
struct PersonSettingDataMgr : BaseLogicSys<PersonSettingDataMgr> {};
struct TeamSys : BaseLogicSys<TeamSys> {
  void TryEnterTeamRoomByTeamPlayType(int32_t /*playType*/) {}
  void SetTeamMatePlayerUnPrepare() {}
};
struct ClimbTowerDataMgr : BaseLogicSys<ClimbTowerDataMgr> {};
struct BattleSkillPlayMgr : BaseLogicSys<BattleSkillPlayMgr> {};
struct FuWenDataMgr : BaseLogicSys<FuWenDataMgr> {};
struct ElementTowerDataMgr : BaseLogicSys<ElementTowerDataMgr> {};
struct EliteChallengeDataMgr : BaseLogicSys<EliteChallengeDataMgr> {};
struct LeagueDataMgr : BaseLogicSys<LeagueDataMgr> {
  bool HaveOwnLeagueData() const { return false; }
};
struct PvpChallengeDataMgr : BaseLogicSys<PvpChallengeDataMgr> {};
struct EmTeamworkDataMgr : BaseLogicSys<EmTeamworkDataMgr> {};
struct CobrandDataMgr : BaseLogicSys<CobrandDataMgr> {};

// Data modules.
struct ShopNetMgr : DataCenterModule<ShopNetMgr> {};
struct ShopDataMgr : DataCenterModule<ShopDataMgr> {
  void OnLoginData() {}
  void UpdateBuyBoxData(const Ref<net::CSBuyBoxData>&) {}
};
struct PlayerRankNetMgr : DataCenterModule<PlayerRankNetMgr> {};
struct HeadNetMgr : DataCenterModule<HeadNetMgr> {};
struct WelfareNetMgr : DataCenterModule<WelfareNetMgr> {};
struct ServiceNetMgr : DataCenterModule<ServiceNetMgr> {};
struct ServiceDataMgr : DataCenterModule<ServiceDataMgr> {};
struct PersonSettingNetMgr : DataCenterModule<PersonSettingNetMgr> {};
struct QuestionnaireDataMgr : DataCenterModule<QuestionnaireDataMgr> {};
struct LoginRewardNetMgr : DataCenterModule<LoginRewardNetMgr> {};
struct BindAccountActNetMgr : DataCenterModule<BindAccountActNetMgr> {};
struct PingLunActNetMgr : DataCenterModule<PingLunActNetMgr> {};
struct FBActNetMgr : DataCenterModule<FBActNetMgr> {};
struct TourDataMgr : DataCenterModule<TourDataMgr> {
  uint32_t m_tourStarTimestamp = 0;  // server seconds; 0: no tour
};
struct TourNetMgr : DataCenterModule<TourNetMgr> {};
struct TalentMgr : DataCenterModule<TalentMgr> {};
struct SelectChapterDataMgr : DataCenterModule<SelectChapterDataMgr> {
  void ChangeSelectChpater(int32_t /*chapterId*/, bool /*isForce*/) {}
};
struct MonthlyCardDataMgr : DataCenterModule<MonthlyCardDataMgr> {
  bool HaveBuyYueKa(int32_t /*type*/) const { return false; }
};
struct MonthlyCardNetMgr : DataCenterModule<MonthlyCardNetMgr> {};
struct KeepSkillNetMgr : DataCenterModule<KeepSkillNetMgr> {};
struct ForceGuideSys : DataCenterModule<ForceGuideSys> {};
struct BeginnerGuideNetMgr : DataCenterModule<BeginnerGuideNetMgr> {};
struct WorldBossNetMgr : DataCenterModule<WorldBossNetMgr> {};
struct CrossWorldBossNetMgr : DataCenterModule<CrossWorldBossNetMgr> {};
struct ChallengeNetMgr : DataCenterModule<ChallengeNetMgr> {};
struct ResLevelNetMgr : DataCenterModule<ResLevelNetMgr> {};
struct UpPoolNetMgr : DataCenterModule<UpPoolNetMgr> {};
struct VIPNetMgr : DataCenterModule<VIPNetMgr> {};
struct VIPDataMgr : DataCenterModule<VIPDataMgr> {};
struct JingJieSysDataMgr : DataCenterModule<JingJieSysDataMgr> {};
struct JingJieSysNetMgr : DataCenterModule<JingJieSysNetMgr> {};
struct DanYaoDataMgr : DataCenterModule<DanYaoDataMgr> {};
struct DanYaoNetMgr : DataCenterModule<DanYaoNetMgr> {};
struct SevenDayHappyDataMgr : DataCenterModule<SevenDayHappyDataMgr> {};
struct NewServerRevelryDataMgr : DataCenterModule<NewServerRevelryDataMgr> {};
struct OptionalGiftDataMgr : DataCenterModule<OptionalGiftDataMgr> {};
struct UpPoolDataMgr : DataCenterModule<UpPoolDataMgr> {};
struct ChallengeDataMgr : DataCenterModule<ChallengeDataMgr> {};
struct HolidayActNetMgr : DataCenterModule<HolidayActNetMgr> {};
struct GameClubNetMgr : DataCenterModule<GameClubNetMgr> {};
struct GreatAdventureNetMgr : DataCenterModule<GreatAdventureNetMgr> {};
struct MiniSubscribeNetMgr : DataCenterModule<MiniSubscribeNetMgr> {};
struct TimeLuckNetMgr : DataCenterModule<TimeLuckNetMgr> {};
struct WishingWellDataMgr : DataCenterModule<WishingWellDataMgr> {};
struct WishingWellNetMgr : DataCenterModule<WishingWellNetMgr> {};
struct MainActivityDataMgr : DataCenterModule<MainActivityDataMgr> {};
struct YongPanNetMgr : DataCenterModule<YongPanNetMgr> {};
struct YongPanDataMgr : DataCenterModule<YongPanDataMgr> {};
struct ShareNetMgr : DataCenterModule<ShareNetMgr> {};
struct DouYinNetMgr : DataCenterModule<DouYinNetMgr> {};
struct AdFreeCardNetMgr : DataCenterModule<AdFreeCardNetMgr> {};
struct ImmortalCelebrationNetMgr : DataCenterModule<ImmortalCelebrationNetMgr> {};
struct ImmortalCelebrationDataMgr : DataCenterModule<ImmortalCelebrationDataMgr> {};
struct TeamRecommendNetMgr : DataCenterModule<TeamRecommendNetMgr> {};
struct ItemComposeNetMgr : DataCenterModule<ItemComposeNetMgr> {};
struct ChapterNetMsgMgr : DataCenterModule<ChapterNetMsgMgr> {};
struct GunNetMgr : DataCenterModule<GunNetMgr> {};
struct MissionNetMgr : DataCenterModule<MissionNetMgr> {};
struct MissionDataMgr : DataCenterModule<MissionDataMgr> {};
struct TuJianNetMgr : DataCenterModule<TuJianNetMgr> {};
struct TuJianDataMgr : DataCenterModule<TuJianDataMgr> {};
struct TiLiZhanLingDataMgr : DataCenterModule<TiLiZhanLingDataMgr> {};
struct TiLiZhanLingNetMgr : DataCenterModule<TiLiZhanLingNetMgr> {};
struct FirstChargeDataMgr : DataCenterModule<FirstChargeDataMgr> {
  bool IsNeedShowFirstCharge = false;
  bool IsGetAllReward() const { return false; }
};
struct TeamworkNetMgr : DataCenterModule<TeamworkNetMgr> {};
struct PrivilegeDataMgr : DataCenterModule<PrivilegeDataMgr> {};
struct PetNetMgr : DataCenterModule<PetNetMgr> {};
struct ClimbTowerNetMgr : DataCenterModule<ClimbTowerNetMgr> {};
struct BianShenNetMgr : DataCenterModule<BianShenNetMgr> {};
struct LuckWheelNetMgr : DataCenterModule<LuckWheelNetMgr> {};
struct LuckWheelDataMgr : DataCenterModule<LuckWheelDataMgr> {};
struct PlantNetMgr : DataCenterModule<PlantNetMgr> {};
struct DrawCardDataMgr : DataCenterModule<DrawCardDataMgr> {};
struct DrawCardNetMgr : DataCenterModule<DrawCardNetMgr> {};
struct NatureCallDataMgr : DataCenterModule<NatureCallDataMgr> {};
struct NatureCallNetMgr : DataCenterModule<NatureCallNetMgr> {};
struct KeYinNetMgr : DataCenterModule<KeYinNetMgr> {};
struct KeYinDataMgr : DataCenterModule<KeYinDataMgr> {};
struct BuJiZhanDataMgr : DataCenterModule<BuJiZhanDataMgr> {};
struct BuJiZhanNetMgr : DataCenterModule<BuJiZhanNetMgr> {};
struct AoShuDataMgr : DataCenterModule<AoShuDataMgr> {};
struct AoShuNetMgr : DataCenterModule<AoShuNetMgr> {};
struct SquareTurnTableNetMgr : DataCenterModule<SquareTurnTableNetMgr> {};
struct FuWenNetMgr : DataCenterModule<FuWenNetMgr> {};
struct ElementTowerNetMgr : DataCenterModule<ElementTowerNetMgr> {};
struct ShengWuNetMgr : DataCenterModule<ShengWuNetMgr> {};
struct SerialGiftDataMgr : DataCenterModule<SerialGiftDataMgr> {};
struct SerialGiftNetMgr : DataCenterModule<SerialGiftNetMgr> {};
struct StoreCommentDataMgr : DataCenterModule<StoreCommentDataMgr> {};
struct StoreCommentNetMgr : DataCenterModule<StoreCommentNetMgr> {};
struct EliteChallengeNetMgr : DataCenterModule<EliteChallengeNetMgr> {};
struct HomeNetMgr : DataCenterModule<HomeNetMgr> {};
struct HomeDataMgr : DataCenterModule<HomeDataMgr> {};
struct CelebrationTurnTableNetMgr : DataCenterModule<CelebrationTurnTableNetMgr> {};
struct KZPShareNetMgr : DataCenterModule<KZPShareNetMgr> {};
struct StarSkyWishDataMgr : DataCenterModule<StarSkyWishDataMgr> {};
struct StarSkyWishNetMgr : DataCenterModule<StarSkyWishNetMgr> {};
struct FashionNetMgr : DataCenterModule<FashionNetMgr> {};
struct CelebrationDataMgr : DataCenterModule<CelebrationDataMgr> {};
struct CelebrationNetMgr : DataCenterModule<CelebrationNetMgr> {};
struct DaoKeMgr : DataCenterModule<DaoKeMgr> {};
struct CatacombsTreasureNetMgr : DataCenterModule<CatacombsTreasureNetMgr> {};
struct LeagueNetMgr : DataCenterModule<LeagueNetMgr> {};
struct PvpChallengeNetMgr : DataCenterModule<PvpChallengeNetMgr> {};
struct EmTeamworkNetMgr : DataCenterModule<EmTeamworkNetMgr> {};
struct LuckyLeiChongDataMgr : DataCenterModule<LuckyLeiChongDataMgr> {};
struct LuckyLeiChongNetMgr : DataCenterModule<LuckyLeiChongNetMgr> {};
struct MiniGamePlayDataMgr : DataCenterModule<MiniGamePlayDataMgr> {};
struct SaveDiscountsDataMgr : DataCenterModule<SaveDiscountsDataMgr> {
  bool HaveThreeKJGuideConfig(uint32_t /*activityId*/) const { return false; }
  bool HasToBeShowSaveDiscountsUI() const { return false; }
  void ShowSaveDiscountsUI() {}
  void OnLoginData() {}
};
struct SaveDiscountsNetMgr : DataCenterModule<SaveDiscountsNetMgr> {};
struct CobrandNetMgr : DataCenterModule<CobrandNetMgr> {};
struct PlantExcWeaponNetMgr : DataCenterModule<PlantExcWeaponNetMgr> {};

// Others that the shell asks.
struct KeepSkillDataMgr : Singleton<KeepSkillDataMgr> {
  bool CheckKeepSkillOpen() const { return false; }  // a skill may be kept from the last battle
  void ClearKeepData() {}
};
struct AdDataMgr : DataCenterModule<AdDataMgr> {
  void DoResendFinWatchAD() {}
};
struct ShareDataMgr : DataCenterModule<ShareDataMgr> {};
struct BindPhoneDataMgr : DataCenterModule<BindPhoneDataMgr> {};
struct ActorAttrDataMgr : DataCenterModule<ActorAttrDataMgr> {};
struct ImageLoaderMgr : Singleton<ImageLoaderMgr> {
  void ClearData() {}
};
struct NewItemSaveDataMgr : Singleton<NewItemSaveDataMgr> {
  void ClearTempList() {}
};
struct DrawPlantBoxHelper {
  static bool IsDrawing() { return false; }
};
