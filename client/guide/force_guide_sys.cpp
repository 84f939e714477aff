#include "client/guide/force_guide_sys.h"

#include <algorithm>

#include "base/console.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "core/log/b_logger.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/upcalls.h"
#include "core/singleton/game_parts.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/owed_answers.h"
#include "game/player/current_player.h"
#include "game/tables/guide_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/guide.h"
#include "proto/role_data.h"

using enum ResDef::ForceGuideOpenType;
using ResDef::ForceGuideConfig;

namespace {
ForceGuideSys& Sys() { return ForceGuideSys::Instance(); }

// Some groups of guides are left out for old roles, or for players of a high level.
bool IsSkipped(const ForceGuideConfig& guide, const PlayerData& player) {
  constexpr uint8_t kOldRoles = 1, kHighLevels = 2;
  if (guide.MaskType == kHighLevels) return static_cast<int32_t>(player.Level()) >= guide.MaskParam;
  return guide.MaskType == kOldRoles && guide.MaskParam >= static_cast<int32_t>(player.CreateTime);
}

bool IsInLevel(int32_t levelId) {
  const BattleSys& battle = BattleSys::Instance();
  return battle.CurBattleState() == ClientBattleState::InBattle && battle.DataMgr.LevelBaseCfg &&
         static_cast<int32_t>(battle.DataMgr.LevelBaseCfg->LevelID) == levelId;
}
bool IsBackFromBattle() {
  const ClientBattleState state = BattleSys::Instance().CurBattleState();
  const bool isBack = state == ClientBattleState::Home || state == ClientBattleState::Left;
  return isBack && CurPlayer() && Upcall<IUiUpcalls>().HasWindow("GameMainUI");
}
}  // namespace

ForceGuideOpenChecker::ForceGuideOpenChecker(Ptr<const ForceGuideConfig> cfg) : m_guideCfg(cfg) {
  CheckCanStarGuide();
}
void ForceGuideOpenChecker::CheckCanStarGuide() {
  using Checker = ForceGuideOpenChecker;
  if (m_guideCfg->FrontGuideID > 0 && !Sys().HavePassGuide(m_guideCfg->FrontGuideID)) return;
  m_trigger.InitTrigger(static_cast<ForceGuideTriggerType>(m_guideCfg->OpenParam),
                        Delegate<void()>::Of<&Checker::Open>(this), Delegate<void()>::Of<&Checker::Pass>(this));
}
void ForceGuideOpenChecker::Destroy() {
  IsFinish = true;
  m_trigger.ClearRegisterEvent();
}
// Opens the guide as long as the server hasn't confirmed that it is passed.
void ForceGuideOpenChecker::Open() {
  if (!Sys().HavePassGuide(GuideID())) ForceGuideSys::OnGuideOpens(GuideID());
}
void ForceGuideOpenChecker::Pass() {
  Sys().FinishGuide(GuideID());
  ForceGuideSys::OnGuideIsOver(GuideID());
}

void ForceGuideSys::Init() { RegCmdHandle<&ForceGuideSys::HandleForceGuideNotify>(this); }

void ForceGuideSys::OnRoleLogout() {
  m_dataReady = false;
  m_getWishChipCnt = 0;
  m_finishGroupIDList.clear();
  m_finishGuideList.clear();
  m_openCheckerList.clear();
}

bool ForceGuideSys::IsGroupFinished(int32_t groupID) const {
  return m_finishGroupIDList.Contains(static_cast<uint32_t>(groupID));
}
bool ForceGuideSys::CheckGuidePassByGroupID(int32_t groupID) const {
  return m_dataReady && IsGroupFinished(groupID);
}
bool ForceGuideSys::HavePassGuide(int32_t guideID) const {
  return m_dataReady && m_finishGuideList.Contains(guideID);
}

void ForceGuideSys::HandleForceGuideNotify(const Ref<net::CSForceGuideNotify>& notify) {
  m_finishGroupIDList.clear();
  for (int32_t i = 0; i < notify->ForceGuideCnt; ++i) m_finishGroupIDList.push_back(notify->ForceGuideList[i]);
  UpdateGroupGuideFinish();
  m_dataReady = true;
  UpdateChecker();
  GameEvent::Get<ICommUI>().OnForceGuideDataChange();
}

void ForceGuideSys::UpdateGroupGuideFinish() {
  if (!CurPlayer()) return;
  for (Ptr<const ForceGuideConfig> guide : GuideTables().GetForceGuideConfigs()) {
    if (!IsGroupFinished(guide->GroupID) && IsSkipped(*guide, *CurPlayer())) {
      m_finishGroupIDList.push_back(static_cast<uint32_t>(guide->GroupID));
    }
  }
  for (Ptr<const ForceGuideConfig> guide : GuideTables().GetForceGuideConfigs()) {
    if (IsGroupFinished(guide->GroupID) && !m_finishGuideList.Contains(guide->GuideID)) {
      m_finishGuideList.push_back(guide->GuideID);
    }
  }
}

void ForceGuideSys::UpdateChecker() {
  if (m_openCheckerList.empty()) {
    for (Ptr<const ForceGuideConfig> guide : GuideTables().GetForceGuideConfigs()) {
      const bool opensByTrigger = guide->OpenType == ToInt(FORCE_GUIDE_OPEN_CUSTOM);
      if (!opensByTrigger || m_finishGuideList.Contains(guide->GuideID)) continue;
      m_openCheckerList.push_back(std::make_unique<ForceGuideOpenChecker>(guide));
    }
    return;
  }
  for (auto& checker : m_openCheckerList) {
    if (checker->IsFinish) continue;
    m_finishGuideList.Contains(checker->GuideID()) ? checker->Destroy() : checker->CheckCanStarGuide();
  }
}

int32_t ForceGuideSys::CheckStartGuide(ResDef::ForceGuideOpenType type) {
  for (Ptr<const ForceGuideConfig> guide : GuideTables().GetForceGuideConfigs()) {
    if (guide->OpenType == ToInt(type) && !HavePassGuide(guide->GuideID) && CheckCanStartGuide(*guide)) {
      return guide->GuideID;
    }
  }
  return 0;
}

bool ForceGuideSys::CheckCanStartGuide(const ForceGuideConfig& guide) {
  switch (static_cast<ResDef::ForceGuideOpenType>(guide.OpenType)) {
    case FORCE_GUIDE_OPEN_ENTER_LEVEL: return IsInLevel(guide.OpenParam);
    case FORCE_GUIDE_OPEN_PLAYER_LEVEL:
      return IsBackFromBattle() && static_cast<int32_t>(CurPlayer()->Level()) >= guide.OpenParam;
    case FORCE_GUIDE_OPEN_FIN_CHAPTER: {
      if (!IsBackFromBattle()) return false;
      const Ptr<ChapterInfo> chapter = CurPlayer()->LevelData->GetChapterInfo(guide.OpenParam);
      return chapter && chapter->PassCount > 0;
    }
    case FORCE_GUIDE_OPEN_LEVEL_GET_WISHCHIP: {
      if (BattleSys::Instance().CurBattleState() == ClientBattleState::InBattle) {
        BLogger::Warning("开始进入引导FORCE_GUIDE_OPEN_LEVEL_GET_WISHCHIP");
      }
      const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
      const bool isFirst = IsInLevel(guide.OpenParam) && player && player->Chip > 0 && m_getWishChipCnt < 1;
      m_getWishChipCnt += isFirst;
      return isFirst;
    }
    default: return false;
  }
}

void ForceGuideSys::FinishGuide(int32_t guideID) {
  if (HavePassGuide(guideID)) return;
  m_finishGuideList.push_back(guideID);
  const Ptr<const ForceGuideConfig> finished = GuideTables().GetGuideConfig(guideID);
  if (!finished) return;
  const bool isWhole =
      std::ranges::all_of(GuideTables().GetForceGuideConfigs(), [&](Ptr<const ForceGuideConfig> guide) {
        return guide->GroupID != finished->GroupID || m_finishGuideList.Contains(guide->GuideID);
      });
  if (isWhole) PassGuideByGroupID(finished->GroupID);
}

// The group is passed only when the server says so, but none of its guides begins again until then.
void ForceGuideSys::PassGuideByGroupID(int32_t groupID) {
  constexpr int32_t kGuidePassed = 24;  // the number of this message in the platform's library
  for (Ptr<const ForceGuideConfig> guide : GuideTables().GetForceGuideConfigs()) {
    if (guide->GroupID == groupID && !m_finishGuideList.Contains(guide->GuideID)) {
      m_finishGuideList.push_back(guide->GuideID);
    }
  }
  ForceGuideNetMgr& server = ForceGuideNetMgr::Instance();
  if (!IsGroupFinished(groupID)) VqQexLib::DealMessage(kGuidePassed, std::to_string(groupID));
  server.ForceGuideCompleteReq(static_cast<uint32_t>(groupID));
  if (groupID == ParamConfigMgr::Instance().GetIntParam(FuncIdDef::FuncForceGuideGroupID)) server.FinGuideReq();
  GameEvent::Get<IBattleUI>().OnGuideFinish();
}

// He goes on meanwhile, and reads only why the server refuses.
template <class Reply, class T>
static void Tell(const Request<T>& request) {
  const auto hear = [](CSMsgResult, const Ref<Reply>& reply) {
    if (reply) IsRefused(*reply->Result);
  };
  AskUntilAnswered<Reply>(request, &ForceGuideNetMgr::Instance(), hear);
}

void ForceGuideNetMgr::ForceGuideCompleteReq(uint32_t typeID) {
  if (Sys().CheckGuidePassByGroupID(static_cast<int32_t>(typeID))) return;
  Request<net::CSForceGuideCompleteReq> request;
  request->TypeID = typeID;
  Tell<net::CSForceGuideCompleteRes>(request);
}
void ForceGuideNetMgr::FinGuideReq() { Tell<net::CSFinGuideRes>(Request<net::CSFinGuideReq>()); }

void InGame_client_guide() { AddModule<ForceGuideSys>(); }
