// The strips of the modes whose attempts every player has, and what lights their cards.
#include "base/number.h"
#include "client/challenges/element_tower_data_mgr.h"
#include "client/challenges/elite_challenge_data_mgr.h"
#include "client/challenges/res_level_data_mgr.h"
#include "client/challenges/world_boss_data_mgr.h"
#include "config/rows/activity.h"
#include "config/rows/attribute.h"
#include "config/rows/challenge.h"
#include "config/rows/element.h"
#include "config/rows/function.h"
#include "features/challenges/page/challenge_detail_item.h"
#include "features/challenges/page/challenges.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IElementTowerUI.h"
#include "game/event/IEliteChallengeUI.h"
#include "game/event/IResLevelUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/IWorldBossUI.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/element_tower_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {

struct BossStrip : ChallengeDetailItem {
  void RegisterEvent() override {
    AddUIEvent<&BossStrip::Refresh>(IWorldBossUI_Event::OnPlayerWorldBossDataUpdate);
  }
  void Refresh() override {
    const bool isOfAllServers = FuncType(m_cfg->SysOpenID) == FuncType::FUNC_TYPE_CROSS_WORLD_BOSS;
    const BossDataMgr& boss = isOfAllServers ? static_cast<BossDataMgr&>(CrossWorldBossDataMgr::Instance())
                                             : WorldBossDataMgr::Instance();
    ShowAttempts(boss.GetAttempts());
  }
};

// How long until the server renews the attempts, at 5 o'clock of its day. The device may be in another zone.
struct RenewalStrip : ChallengeDetailItem {
  void OnCreate() override { Every<&RenewalStrip::Refresh>("ChallengrItemTime", 1); }
  void Refresh() override {
    constexpr int32_t kIn = 21001132;
    constexpr uint32_t kDay = 24 * 60 * 60, kRenewal = 5 * 60 * 60;
    const uint32_t left = (kRenewal + kDay - TimeUtil::GetServerTodaySeconds()) % kDay;
    ShowText(G::R(kIn, TimeUtil::GetFormatTime(left, FormatTimeType::HourMinSecType, " : ")));
  }
};

struct TeamworkStrip : ChallengeDetailItem {
  void Refresh() override {
    constexpr int32_t kWholeDay = 21150176;
    ShowText(G::R(kWholeDay));
  }
};

struct ChallengeDetailAttrItem : Bound<ChallengeDetailAttrItem, ChallengeDetailAttrItemView, UIWindowWidget> {
  void Init(std::string_view icon) { UISpriteHelper::SetSprite(m_imgAttr, icon); }
};

// The elements of the towers that are open today.
struct TowerStrip : ChallengeDetailItem {
  void Refresh() override {
    List<std::string> icons;
    for (auto look : ElementTowerConfigMgr::Instance().GetElementTowerShowConfigList()) {
      const auto tower = ElementTower::Find(ActivityType(look->ActivityType));
      if (!tower || !ActivityDataMgr::Instance().IsActivtyOpen(tower->Activity)) continue;
      const auto attribute = AttrDataConfigMgr::Instance().GetAttrDataCfgFromAllCfgsByAttrType(
          UICommonCfg::GetAttrTypeByMagicType(ToInt(tower->Element)));
      if (attribute) icons.push_back(attribute->plantAttrIcon);
    }
    ShowAll(m_icons, icons, m_tfTodyOpen, m_itemAttr, &ChallengeDetailAttrItem::Init);
  }

 private:
  std::vector<Handle<ChallengeDetailAttrItem>> m_icons;
};

}  // namespace

void AddModeStrips() {
  AddChallengeStrip<BossStrip>(FuncType::FUNC_TYPE_WORLD_BOSS);
  AddChallengeStrip<BossStrip>(FuncType::FUNC_TYPE_CROSS_WORLD_BOSS);
  AddChallengeStrip<RenewalStrip>(FuncType::FUNC_TYPE_REPLICA);
  AddChallengeStrip<RenewalStrip>(FuncType::FUNC_TYPE_THREE_STAR);
  AddChallengeStrip<TeamworkStrip>(FuncType::FUNC_TYPE_TEAM_WORK);
  AddChallengeStrip<TowerStrip>(FuncType::FUNC_TYPE_ELEMENT_TOWER);
}

void AddModeRedPoints() {
  using enum ResDef::FuncType;
  const auto kLimits = IBattleUI_Event::OnPlayerChallengeDataUpdate;
  const auto kBosses = IWorldBossUI_Event::OnPlayerWorldBossDataUpdate;
  AddRedPoint(FUNC_TYPE_REPLICA, &ResLevelDataMgr::CheckResLevelRedPoint,
              IResLevelUI_Event::OnPlayerResLevelDataUpdate);
  AddRedPoint(
      FUNC_TYPE_WORLD_BOSS, [] { return WorldBossDataMgr::Instance().CheckRedPoint(); }, kBosses, kLimits);
  AddRedPoint(
      FUNC_TYPE_CROSS_WORLD_BOSS, [] { return CrossWorldBossDataMgr::Instance().CheckRedPoint(); }, kBosses,
      kLimits);
  AddRedPoint(
      FUNC_TYPE_THREE_STAR,
      [] {
        const EliteChallengeDataMgr& stars = EliteChallengeData();
        return stars.CheckHasCanBattleCnt() || stars.HasSaoDangRedPoint();
      },
      IEliteChallengeUI_Event::OnEliteChallengeDataUpdate, kLimits);

  const auto hasTowerReward = [] { return ElementTowerDataMgr::Instance().CheckHasRewardCanGet(); };
  AddRedPoint(FUNC_TYPE_ELEMENT_TOWER, hasTowerReward, IElementTowerUI_Event::UpdateElementTowerData, kLimits);
  AddRedPoint(
      FUNC_TYPE_ELEMENT_TOWER,
      [] {
        constexpr auto kPass = ActivityType::ACTIVITY_TYPE_ELEMENT_TOWER_ZHAN_LING;
        return IsOffered(FUNC_TYPE_ELEMENTTOWER_ZHANLING, kPass) && PassRed(kPass);
      },
      IWelfareUI_Event::UpdateTiLiZhanLingData, ICommUI_Event::OnActivityOpenChg);

  // This lights the tab itself. Duels and resource levels light only their card.
  AddRedPoint(
      FUNC_TYPE_GAME,
      [=] {
        return IsRed(FUNC_TYPE_WORLD_BOSS) || IsRed(FUNC_TYPE_CROSS_WORLD_BOSS) || IsRed(FUNC_TYPE_THREE_STAR) ||
               hasTowerReward();
      },
      IElementTowerUI_Event::UpdateElementTowerData, kLimits);
}
