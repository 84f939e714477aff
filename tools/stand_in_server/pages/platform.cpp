// What the server grants beside the game: for reviews, bindings, shares, a shortcut, the sidebar of a host app, a
// survey; and the help by the service. Each reward is given once, those with a daily part once a day.
#include "proto/binding.h"
#include "proto/guide.h"
#include "proto/share.h"
#include "proto/shortcut.h"
#include "proto/social_task.h"
#include "proto/supply_gift.h"
#include "proto/turntable.h"
#include "proto/week_card.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr int32_t kSharesADay = 2;

void FillFirst(net::CSBootyAwardList& rewards) {
  AddReward(rewards, kDiamonds, 0, 50);
  AddReward(rewards, kItem, 3001, 20);
  AddReward(rewards, kItem, 3010, 2);
}
void FillDaily(net::CSBootyAwardList& rewards) {
  AddReward(rewards, kGold, 0, 200);
  AddReward(rewards, kItem, 3001, 5);
}

struct Granted {
  bool EnteredBySidebar = false, SidebarFirst = false, SidebarToday = false;
  uint8_t Shortcut = 0;  // DouyinShortCutAwardState
  bool IsReviewed = false, HasReviewReward = false, HasBindReward = false, IsSurveyDone = false, HasPaid = false,
       HasSeenService = false;
  int32_t Shares = 0;
};

class Platform {
 public:
  explicit Platform(GameServer& server) : m_server(server) {}

  void Enter() {
    Tell<net::CSNotifyDYSidebarConfig>([](auto& told) {
      FillFirst(*told.BootyAwardList);
      FillDaily(*told.DailyBootyAwardList);
    });
    Tell<net::CSStoreCommentGuideConfigNotify>(
        [](auto& told) { told.TextDesc = "写一句评价，让更多园丁找到我们！"; });
    Tell<net::CSNotifyPingLunActCfg>([](auto& told) {
      told.IsOpen = 1;
      FillFirst(*told.BootyLists);
    });
    Tell<net::CSNotifyAccountBindActCfg>([](auto& told) {
      told.IsOpen = 1;
      FillFirst(*told.BootyLists);
    });
    if (Mine().HasPaid) OfferHelp();
    Tell<net::CSQuestionnaireCfg>([](auto& told) {
      told.Title = "花园小调查";
      told.Url = "https://news.example/survey?who=";
    });
    Tell<net::CSShareTextConfigData>([](auto& told) {
      net::CSShareTextConfigEntry& activity = *told.CfgList[told.CfgCount++];
      activity.ActivityID = 1;
      activity.ShareTimes = kSharesADay;
      for (size_t i : {0, 1}) {
        activity.PlatformList[i]->PlatformID = static_cast<int32_t>(i) + 1;
        FillDaily(*activity.PlatformList[i]->BootyList);
      }
    });
    TellDots();
  }
  // Whoever has paid for something has a service of his own.
  void OfferHelp() {
    Mine().HasPaid = true;
    Tell<net::CSNotifyVipServiceCfg>([](auto& told) {
      told.ServicePic = "owl";
      told.QRCodeUrl = "qr_code";
    });
  }
  void NewDay() {
    for (auto& [uin, granted] : m_granted) {
      granted.SidebarToday = false;
      granted.Shares = 0;
      if (granted.Shortcut == 2 || granted.Shortcut == 4) granted.Shortcut = 3;
    }
  }
  // Tells what the player has got: it changes what the game shows.
  void TellState() {
    const Granted& mine = Mine();
    Tell<net::CSNotifyDYSidebarData>([&](auto& told) {
      told.IsGetAward = mine.SidebarFirst;
      told.IsTodayGetAward = mine.SidebarToday;
      told.IsEnterFromSidebar = mine.EnteredBySidebar;
    });
    Tell<net::CSNotifyDouyinShortcutData>([&](auto& told) {
      told.AwardState = mine.Shortcut;
      FillFirst(*told.BootyAwardList);
      FillDaily(*told.DailyBootyAwardList);
    });
    Tell<net::CSStoreCommentGuideDataNotify>([&](auto& told) { told.IsCommented = mine.IsReviewed; });
    Tell<net::CSNotifyPingLunActData>([&](auto& told) { told.AwardTime = mine.HasReviewReward; });
    Tell<net::CSNotifyAccountBindActData>([&](auto& told) { told.AwardTime = mine.HasBindReward; });
    Tell<net::CSQuestionnaireData>([&](auto& told) { told.IsAward = mine.IsSurveyDone; });
    Tell<net::CSSharedData>([&](auto& told) {
      told.ActivityID = 1;
      told.SharedTimes = mine.Shares;
    });
  }
  void TellDots() {
    Tell<net::CSNotifyRedNodeData>([&](auto& told) {
      if (!Mine().HasSeenService) told.RedNodeList[told.RedNodeCount++]->RedNodeType = 1;
    });
  }
  // Refuses rewards that aren't due.
  void Give(bool isDue, net::CSBootyAwardList& rewards, bool isFirst) {
    RefuseUnless(isDue, kTakenAlready);
    isFirst ? FillFirst(rewards) : FillDaily(rewards);
    GiveRewards(m_server, rewards);
  }
  Granted& Mine() { return m_granted[m_server.Asking()]; }

 private:
  template <class T>
  void Tell(const std::function<void(T&)>& fill) {
    stand_in::Tell<T>(m_server, fill);
  }
  GameServer& m_server;
  std::map<uint32_t, Granted> m_granted;  // by account
};

void AnswerAboutHost(GameServer& server, const std::shared_ptr<Platform>& platform) {
  Answer<net::CSDYSidebarSetEnterReq, net::CSDYSidebarSetEnterRes>(server, [=](const auto& asked, auto&) {
    platform->Mine().EnteredBySidebar = asked.IsEnterFromSidebar;
    platform->TellState();
  });
  Answer<net::CSDYSidebarAwardReq, net::CSDYSidebarAwardRes>(server, [=](const auto&, auto& reply) {
    Granted& mine = platform->Mine();
    const bool isDue = mine.EnteredBySidebar && !mine.SidebarToday;
    platform->Give(isDue, *reply.BootyAwardList, !mine.SidebarFirst);
    mine.SidebarFirst = mine.SidebarToday = true;
    platform->TellState();
  });
  Answer<net::CSDouyinCreateShortcutReq, net::CSDouyinCreateShortcutRes>(server, [=](const auto&, auto&) {
    if (platform->Mine().Shortcut == 0) platform->Mine().Shortcut = 1;
    platform->TellState();
  });
  Answer<net::CSDouyinShortcutAwardReq, net::CSDouyinShortcutAwardRes>(server, [=](const auto&, auto& reply) {
    uint8_t& state = platform->Mine().Shortcut;
    platform->Give(state % 2 == 1, *reply.BootyAwardList, state == 1);
    ++state;
    platform->TellState();
  });
}

// The dot of the service goes for good once the player has looked.
void AnswerAboutDots(GameServer& server, const std::shared_ptr<Platform>& platform) {
  Answer<net::CSClearRedNodeReq, net::CSClearRedNodeRes>(server, [=](const auto&, auto&) {
    platform->Mine().HasSeenService = true;
    platform->TellDots();
  });
}

void AnswerAboutOffers(GameServer& server, const std::shared_ptr<Platform>& platform) {
  Answer<net::CSStoreCommentGuideCommentedReq, net::CSStoreCommentGuideCommentedRes>(
      server, [=](const auto&, auto&) {
        platform->Mine().IsReviewed = true;
        platform->TellState();
      });
  Answer<net::CSGetPingLunActAwardReq, net::CSGetPingLunActAwardRes>(server, [=](const auto&, auto& reply) {
    bool& isTaken = platform->Mine().HasReviewReward;
    platform->Give(!isTaken, *reply.BootyAwardList, true);
    isTaken = true;
    platform->TellState();
  });
  Answer<net::CSGetAccountBindActAwardReq, net::CSGetAccountBindActAwardRes>(
      server, [=](const auto&, auto& reply) {
        bool& isTaken = platform->Mine().HasBindReward;
        platform->Give(!isTaken, *reply.BootyAwardList, true);
        isTaken = true;
        platform->TellState();
      });
  Answer<net::CSShareAwardReq, net::CSShareAwardRes>(server, [=](const auto& asked, auto& reply) {
    int32_t& shares = platform->Mine().Shares;
    reply.PlatformID = asked.PlatformID;
    platform->Give(shares < kSharesADay, *reply.BootyList, false);
    ++shares;
    platform->TellState();
  });
  Answer<net::CSQuestionFinishReq, net::CSQuestionFinishRes>(server, [=](const auto&, auto&) {
    platform->Mine().IsSurveyDone = true;
    platform->TellState();
  });
}
}  // namespace

void Page_platform(GameServer& server) {
  // Help (16) comes with the calendar, as testers open so much that there may be no room for it. The sidebar (97)
  // is that of a host app.
  for (uint32_t activity : {18, 102}) server.OpenActivity(activity);
  auto platform = std::make_shared<Platform>(server);
  server.OnEnter([=] { platform->Enter(); });
  server.EachDay([=] { platform->TellState(); });
  server.OnNewDay([=] { platform->NewDay(); });
  server.Of<Deeds>().AfterPayment.push_back([=](int32_t) { platform->OfferHelp(); });
  AnswerAboutHost(server, platform);
  AnswerAboutOffers(server, platform);
  AnswerAboutDots(server, platform);
}

}  // namespace stand_in
