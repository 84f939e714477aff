#include "proto/mail.h"
#include "base/machine_clock.h"
#include "config/tables/test_tables.h"
#include "features/social/mail/mail_data_mgr.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/net/scripted_connection.h"
#include "game/text/time_util.h"
#include "proto/item.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_mail();

namespace {
const TestTables kNoTexts;  // texts read as their numbers
constexpr const char* kFirstRow = "MailUI/m_rectContainer/m_goMailList/Mails/m_tfMailRoot/MailItem";

struct MailTest : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/social/mail");
    InGame_mail();
    UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Fn(
        this, [this](auto& text, TipSign) { Seen += text + "; "; });
    GameEvent::AddListener<&MailTest::OnReward>(ICommUI_Event::ShowGetRewardUI, this);
    Mails.Init();
  }
  void OnReward(Ref<net::CSBootyAwardList> rewards, bool, bool) {
    Seen += "rewards " + std::to_string(rewards->AwardItemCnt) + "; ";
  }
  std::string Take() { return std::exchange(Seen, ""); }

  struct Mail {
    uint64_t Id;
    uint32_t SentAt;
    bool IsRead = false;
    bool HasAttach = false;
    bool IsTaken = false;
    uint32_t ExpiresAt = 0;
  };
  void ReceiveList(const std::vector<Mail>& mails) {
    auto list = MakeRef<net::CSMailQueryListRes>();
    for (const Mail& mail : mails) {
      net::CSMailListData& entry = *list->MailListData[list->MailCount++];
      entry.MailID = mail.Id;
      entry.SendTime = mail.SentAt;
      entry.ReadTime = mail.IsRead;
      entry.HaveAttach = mail.HasAttach;
      entry.AttachFetched = mail.IsTaken;
      entry.ExpireTime = mail.ExpiresAt;
    }
    Server.Receive(list);
  }
  template <class Reply>
  static Ref<Reply> Opened(uint64_t id, int32_t rewards, bool isTaken) {
    auto reply = MakeRef<Reply>();
    reply->MailData->MailID = id;
    reply->MailData->Title = "A letter";
    reply->MailData->ReadTime = 1;
    reply->MailData->AttachFetched = isTaken;
    reply->MailData->AttachData->AwardItemCnt = rewards;
    return reply;
  }
  // Lets time pass until the last request is given up.
  static void KeepSilent() {
    for (int32_t i = 0; i < 150; ++i) {
      Run(0.05f);
      GameClient::Instance().OnUpdate();
    }
  }
  std::string Ids() const {
    std::string ids;
    for (const auto& mail : Mails.GetMailList()) ids += std::to_string(mail->MailID) + " ";
    return ids;
  }

  ScriptedConnection Server;
  MailDataMgr& Mails = MailDataMgr::Instance();
  std::string Seen;
};

TEST_F(MailTest, TheListGrowsNewestFirstAndOnlyNewMailIsAskedFor) {
  ReceiveList({{1, 100}, {2, 300}, {1, 900}});
  ReceiveList({{2, 400}, {3, 200}});
  EXPECT_EQ(Ids(), "2 3 1 ");
  Server.Receive(MakeRef<net::CSMailQueryNewNumRes>());
  EXPECT_EQ(Server.Last<net::CSMailQueryListReq>()->LatestTime, 300u);
  Mails.OnRoleLogout();
  Mails.QueryMailList();
  EXPECT_EQ(Server.Last<net::CSMailQueryListReq>()->LatestTime, 0u);
}

// He may have been at his mails on another device. An answer to what was asked before comes in between.
TEST_F(MailTest, ANewLoginTellsWhatWasTakenElsewhere) {
  ReceiveList({{1, 100, false, true}, {2, 300, false, true}});
  Mails.QueryMailDetail(1);
  Server.Reply(Opened<net::CSMailQueryDetailRes>(1, 2, false));
  GameEvent::Get<ICommLogicEvent>().OnRoleReconnected();
  EXPECT_EQ(Server.Last<net::CSMailQueryListReq>()->LatestTime, 0u);
  EXPECT_FALSE(Mails.GetMailData(1)) << "it opens as the server has it now";
  ReceiveList({{3, 400, true}});
  EXPECT_EQ(Ids(), "3 2 1 ");
  ReceiveList({{1, 100, true, true, true}, {2, 300, true, true, true}, {3, 400, true}});
  EXPECT_EQ(Ids(), "3 2 1 ");
  EXPECT_FALSE(Mails.HasUnReadOrUnGetMail());
  ReceiveList({{1, 100, false, true}});
  EXPECT_FALSE(Mails.HasUnGetMail()) << "that answer was older";
}

TEST_F(MailTest, AnOpenMailClosesWhenItWasTakenElsewhere) {
  OpenWindow("MailUI");
  ReceiveList({{7, 100, false, true}});
  Mails.QueryMailDetail(7);
  Server.Reply(Opened<net::CSMailQueryDetailRes>(7, 2, false));
  GameEvent::Get<ICommLogicEvent>().OnRoleReconnected();
  ReceiveList({{7, 100, true, true}});
  Run(0.5f);
  EXPECT_TRUE(Mgr().GetUIWindowByType("MailContentUI"));
  ReceiveList({{7, 100, true, true, true}});
  Run(0.5f);
  EXPECT_FALSE(Mgr().GetUIWindowByType("MailContentUI"));
}

// A reply holds 50 mails.
TEST_F(MailTest, AllMailsAreListedAnewHoweverManyTheyAre) {
  std::vector<Mail> oldest;
  for (uint32_t i = 1; i <= 50; ++i) oldest.push_back({i, i, true});
  ReceiveList(oldest);
  ReceiveList({{51, 51, false, true}});
  Mails.OnDelRewardedMail();
  GameEvent::Get<ICommLogicEvent>().OnRoleReconnected();
  ReceiveList(oldest);
  Server.Receive(MakeRef<net::CSMailQueryNewNumRes>());
  EXPECT_EQ(Server.Last<net::CSMailQueryListReq>()->LatestTime, 50u);
  EXPECT_EQ(Ids(), "51 ");
}

TEST_F(MailTest, OnlyWhatIsReadAndTakenCanBeRemoved) {
  ReceiveList(
      {{1, 6, true}, {2, 5, false}, {3, 4, true, true}, {4, 3, true, true, true}, {5, 2, false, true, true}});
  Mails.OnDelRewardedMail();
  EXPECT_EQ(Ids(), "2 3 5 ");
  EXPECT_TRUE(Mails.HasUnGetMail());
  ReceiveList({{1, 6, true}});
  EXPECT_EQ(Ids(), "2 3 5 ") << "the server lists the newest second once more";
}

TEST_F(MailTest, WhatHasExpiredIsNoNews) {
  TimeUtil::SetServerTime(1000, 0);
  ReceiveList({{1, 6, false, true, false, 1000}});
  EXPECT_FALSE(Mails.HasUnReadOrUnGetMail());
  EXPECT_FALSE(Mails.HasUnGetMail());
  Mails.OnDelRewardedMail();
  EXPECT_EQ(Ids(), "");
}

TEST_F(MailTest, WhatExpiresWhileHeLooksIsNoNewsEither) {
  TimeUtil::SetServerTime(1000, 0);
  Mails.OnUpdate();
  OpenWindow("MailUI");
  ReceiveList({{1, 6, false, true, false, 1010}});
  const Node& point = Pointer::Find(std::string(kFirstRow) + "/m_tfRedPoint");
  EXPECT_TRUE(point.Active());
  machine_clock::Pass(10);
  Mails.OnUpdate();
  Run(0.1f);
  EXPECT_FALSE(point.Active());
}

TEST_F(MailTest, AllRewardsCanBeTakenAtOnce) {
  Mails.FetchAllMailAttach();
  EXPECT_TRUE(Server.Sent.empty());
  std::vector<Mail> many;
  for (uint32_t i = 1; i <= 30; ++i) many.push_back({i, i, false, true});
  ReceiveList(many);
  for (Mail& mail : many) mail.Id += 30, mail.SentAt += 30;
  ReceiveList(many);
  Mails.FetchAllMailAttach();
  auto asked = Server.Last<net::CSMailGetAllAttachReq>();
  EXPECT_EQ(asked->MailCount, 50);
  EXPECT_EQ(asked->AllMailID[0], 60u);

  auto reply = MakeRef<net::CSMailGetAllAttachRes>();
  reply->MailCount = 3;
  reply->MailGetAllAttach[0]->Result->Ret = 20180002;
  for (size_t i : {1, 2}) {
    reply->MailGetAllAttach[i]->MailData = Opened<net::CSMailGetAttachRes>(60 - i, 30, true)->MailData;
  }
  Server.Reply(reply);
  EXPECT_EQ(Take(), "id:20180002; rewards 48; ");
  Mails.FetchAllMailAttach();
  EXPECT_EQ(Server.Last<net::CSMailGetAllAttachReq>()->AllMailID[1], 57u);
}

TEST_F(MailTest, AMailOpensWithItsTextAndClosesWhenItsRewardIsTaken) {
  OpenWindow("MailUI");
  ReceiveList({{7, 100, false, true}});
  Run(0.5f);
  Pointer::Tap(kFirstRow);
  EXPECT_EQ(Server.Last<net::CSMailQueryDetailReq>()->MailID, 7u);
  EXPECT_FALSE(Mgr().GetUIWindowByType("MailContentUI"));
  Server.Reply(Opened<net::CSMailQueryDetailRes>(7, 2, false));
  Run(0.5f);
  Pointer::Tap("MailContentUI/Panel/m_goReward/m_btnReceive");
  EXPECT_EQ(Server.Last<net::CSMailGetAttachReq>()->MailID, 7u);
  Server.Reply(Opened<net::CSMailGetAttachRes>(7, 2, true));
  Run(0.5f);
  EXPECT_FALSE(Mgr().GetUIWindowByType("MailContentUI"));
  EXPECT_FALSE(Mails.HasUnReadOrUnGetMail());

  // A mail that was opened before needs no second request.
  size_t sent = Server.Sent.size();
  Pointer::Tap(kFirstRow);
  EXPECT_EQ(Server.Sent.size(), sent);
  EXPECT_TRUE(Mgr().GetUIWindowByType("MailContentUI"));
}

TEST_F(MailTest, ARewardIsntOfferedAgainAfterALateAnswer) {
  OpenWindow("MailUI");
  ReceiveList({{7, 100, false, true}});
  Mails.QueryMailDetail(7);
  Server.Reply(Opened<net::CSMailQueryDetailRes>(7, 2, false));
  Run(0.5f);
  Pointer::Tap("MailContentUI/Panel/m_goReward/m_btnReceive");
  KeepSilent();
  EXPECT_FALSE(Mgr().GetUIWindowByType("MailContentUI")) << "only the server knows whether he has it";
  EXPECT_FALSE(Mails.GetMailData(7));
  EXPECT_TRUE(Mails.HasUnGetMail());
  Server.Reply(Opened<net::CSMailGetAttachRes>(7, 2, true));
  EXPECT_FALSE(Mails.HasUnGetMail());
}

TEST_F(MailTest, RewardsArentOfferedAgainAfterALostAnswer) {
  ReceiveList({{7, 100, false, true}, {8, 200, false, true}});
  Mails.FetchAllMailAttach();
  KeepSilent();
  ASSERT_TRUE(Server.Last<net::CSMailQueryListReq>());
  EXPECT_EQ(Server.Last<net::CSMailQueryListReq>()->LatestTime, 0u);
  ReceiveList({{7, 100, true, true, true}, {8, 200, true, true, true}});
  EXPECT_EQ(Ids(), "8 7 ");
  EXPECT_FALSE(Mails.HasUnGetMail());
}

// The player has the rewards already, but the first answer was lost.
TEST_F(MailTest, AfterARefusalAMailIsAskedForAnew) {
  Mails.QueryMailDetail(7);
  Server.Reply(Opened<net::CSMailQueryDetailRes>(7, 2, false));
  ASSERT_TRUE(Mails.GetMailData(7));
  Mails.FetchMailAttach(7);
  auto refused = MakeRef<net::CSMailGetAttachRes>();
  refused->Result->Ret = 20110004;
  Server.Reply(refused);
  EXPECT_FALSE(Mails.GetMailData(7));
}

TEST_F(MailTest, ThePlayerReadsWhyAMailDoesNotOpen) {
  Mails.QueryMailDetail(7);
  auto refused = MakeRef<net::CSMailQueryDetailRes>();
  refused->Result->Ret = 20180001;
  Server.Reply(refused);
  Run(6);
  Mails.QueryMailDetail(7);
  KeepSilent();
  EXPECT_EQ(Take(), "Error msg not in textConf, id:20180001; id:20180002; id:20020002; ");
}
}  // namespace
