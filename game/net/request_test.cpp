#include "game/net/request.h"

#include <gtest/gtest.h>

#include "base/console.h"
#include "base/error.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "core/time/game_time.h"
#include "core/time/game_timer.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/owed_answers.h"
#include "game/net/scripted_connection.h"
#include "proto/mail.h"
#include "proto/share.h"

namespace {
struct RequestTest : testing::Test, IUiUpcalls {
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
  }
  void TearDown() override { BaseClsTemplate<IUiUpcalls>::RegistImp(nullptr); }
  void ShowTipMsg(const std::string& text, TipSign) override { Heard += "tip " + text + "; "; }

  void OnAttach(const Ref<net::CSMailGetAttachRes>& reply) {
    Heard += "took " + std::to_string(reply->MailData->MailID) + "; ";
    Kept = reply->MailData;
  }
  void OnDetail(CSMsgResult result, const Ref<net::CSMailQueryDetailRes>& reply) {
    Heard += std::string(EnumName(result)) + (reply ? " a reply; " : " nothing; ");
  }
  void Answer(uint64_t mail, int32_t ret) {
    Request<net::CSMailGetAttachReq> request;
    request->MailID = mail;
    request.Send<&RequestTest::OnAttach>(this);
    EXPECT_EQ(Server.Last<net::CSMailGetAttachReq>()->MailID, mail);
    auto reply = MakeRef<net::CSMailGetAttachRes>();
    reply->Result->Ret = ret;
    reply->MailData->MailID = mail;
    Server.Reply(reply);
  }

  const TestTables NoTexts;  // texts read as their numbers
  ScriptedConnection Server;
  std::string Heard;
  Ref<net::CSMailData> Kept;
};

TEST_F(RequestTest, AHandlerHearsOfSuccessAndThePlayerOfTheRest) {
  Answer(5, 0);
  Answer(6, 3);
  EXPECT_EQ(Heard, "took 5; tip Error msg not in textConf, id:3; ");
}

TEST_F(RequestTest, WhatAHandlerKeepsStaysAsItIs) {
  Answer(5, 0);
  Ref<net::CSMailData> first = Kept;
  Answer(6, 0);
  EXPECT_EQ(first->MailID, 5u);
  EXPECT_EQ(Kept->MailID, 6u);
}

TEST_F(RequestTest, WithoutAHandlerThePlayerReadsRefusalsAndSeesWhatAClaimGives) {
  const EventLink link = GameEvent::AddListener(
      ICommUI_Event::ShowGetRewardUI,
      Delegate<void(Ref<net::CSBootyAwardList>, bool, bool)>::Fn(
          this, [this](const Ref<net::CSBootyAwardList>& rewards, bool withExperience, bool) {
            Heard +=
                "gets " + std::to_string(rewards->AwardItemCnt) + (withExperience ? " and experience; " : "; ");
          }));
  const auto reply = [this](int32_t ret) {
    auto answer = MakeRef<net::CSShareAwardRes>();
    answer->Result->Ret = ret;
    answer->BootyList->AwardItemCnt = 2;
    Server.Reply(answer);
  };
  Request<net::CSShareAwardReq>().Send<net::CSShareAwardRes>();
  reply(0);
  Request<net::CSShareAwardReq>().Send<net::CSShareAwardRes>();
  reply(3);
  Request<net::CSShareAwardReq>().Claim<net::CSShareAwardRes>();
  reply(0);
  Request<net::CSShareAwardReq>().Claim<net::CSShareAwardRes>(true);
  reply(0);
  Request<net::CSShareAwardReq>().Claim<net::CSShareAwardRes>();
  reply(3);
  const std::string refusal = "tip Error msg not in textConf, id:3; ";
  EXPECT_EQ(Heard, refusal + "gets 2; gets 2 and experience; " + refusal);
  GameEvent::RemoveListener(link);
}

// While the player waits for the reply, a second tap reaches nothing.
TEST_F(RequestTest, WhoBuysWaitsUntilTheReplyIsThere) {
  List<uint32_t> waiting;
  struct Waits {
    List<uint32_t>& All;
    void Begin(uint32_t echo) { All.push_back(echo); }
    void End(uint32_t echo) { std::erase(All, echo); }
  } waits{waiting};
  const EventLink links[] = {GameEvent::AddListener<&Waits::Begin>(ICommUI_Event::ShowWaitUI, &waits),
                             GameEvent::AddListener<&Waits::End>(ICommUI_Event::FinWaitUI, &waits)};
  Request<net::CSMailGetAttachReq>().SendOnceFor<net::CSMailGetAttachRes>();
  EXPECT_EQ(waiting.Count(), 1);
  Server.Reply(MakeRef<net::CSMailGetAttachRes>());
  EXPECT_EQ(waiting.Count(), 0);
  for (EventLink link : links) GameEvent::RemoveListener(link);
}

// The next player must not read ten seconds later that the server hasn't answered.
TEST_F(RequestTest, WhatWaitsAtTheLogoutEndsInSilence) {
  auto fails = [](CSMsgResult, const Ref<net::CSMailGetAttachRes>&) { throw GameError("handler"); };
  Request<net::CSMailGetAttachReq>().Send<net::CSMailGetAttachRes>(this, fails);
  Request<net::CSMailGetAttachReq>().Send<&RequestTest::OnAttach>(this);
  auto asksAgain = [this](CSMsgResult result, const Ref<net::CSMailQueryDetailRes>& reply) {
    OnDetail(result, reply);
    Request<net::CSMailQueryDetailReq>().Send<&RequestTest::OnDetail>(this);
  };
  Request<net::CSMailQueryDetailReq>().Send<net::CSMailQueryDetailRes>(this, asksAgain);
  GameClient::Instance().EndSession();
  EXPECT_EQ(std::exchange(Heard, {}), "NetworkError nothing; ");
  EXPECT_EQ(Server.Sent.size(), 3u);

  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  GameTime::unscaledTime += 100;
  for (int32_t i = 0; i < 30; ++i) GameClient::Instance().OnUpdate();
  EXPECT_EQ(Heard, "");
  Answer(6, 3);
  EXPECT_TRUE(Heard.starts_with("tip ")) << "the next player reads tips again";
  GameTimerMgr::Instance().Update();  // ends what was asked again
}

// The player has read that there is no connection. Whoever waits for the answer may say so only after `Send`.
TEST_F(RequestTest, WhatCantBeSentEndsOnceInSilenceAndOnlyLater) {
  const auto send = [this] {
    Request<net::CSMailQueryDetailReq>().Send<&RequestTest::OnDetail>(this);
    Request<net::CSMailGetAttachReq>().Send<&RequestTest::OnAttach>(this);
  };
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  send();
  const std::string tip = std::exchange(Heard, {});
  EXPECT_TRUE(tip.starts_with("tip ") && tip.find("nothing") == tip.npos) << tip;
  for (int32_t frame = 0; frame < 2; ++frame) GameTimerMgr::Instance().Update();
  EXPECT_EQ(std::exchange(Heard, {}), "InternalError nothing; ");
  EXPECT_TRUE(Server.Sent.empty());

  Request<net::CSMailQueryDetailReq>().Send<&RequestTest::OnDetail>(this);
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  GameTimerMgr::Instance().Update();
  EXPECT_TRUE(Server.Last<net::CSMailQueryDetailReq>()) << "the line was back at once";
  Server.Reply(MakeRef<net::CSMailQueryDetailRes>());

  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  send();
  GameClient::Instance().EndSession();
  Heard.clear();
  GameTimerMgr::Instance().Update();
  EXPECT_EQ(Heard, "NetworkError nothing; ") << "he has left meanwhile";
}

// A server that has too much to do would never catch up with requests that come again and again.
TEST_F(RequestTest, ALateServerIsAskedLessAndLessAndHeardAllTheSame) {
  const auto askedWithin = [this](int32_t seconds) {
    Server.Sent.clear();
    for (int32_t frame = 0; frame < seconds * 30; ++frame) {
      GameTime::unscaledTime += 1 / 30.0;
      GameClient::Instance().OnUpdate();
    }
    return std::ranges::count(Server.Sent, net::CSMailQueryDetailReq::kCommand,
                              [](const auto& each) { return each->Head->Cmd; });
  };
  const auto changeLine = [] {
    for (const auto status : {GameClientStatus::StatusClose, GameClientStatus::StatusEnter}) {
      GameClient::Instance().SetStatus(status);
      OwedAnswers::Instance().OnUpdate();
    }
  };
  const Request<net::CSMailQueryDetailReq> request;
  WaitUntilAnswered<net::CSMailQueryDetailRes>(request, this, std::bind_front(&RequestTest::OnDetail, this));
  EXPECT_EQ(askedWithin(6), 1);
  EXPECT_EQ(askedWithin(114), 4) << "after 10, 20 and twice 40 seconds";
  changeLine();
  EXPECT_EQ(askedWithin(6), 1) << "the server has begun anew, maybe";
  EXPECT_EQ(askedWithin(8), 0);
  Heard.clear();
  const Ref<net::CSPkg> reply = ProtoUtil::BuildCSMsg(net::CSMailQueryDetailRes::kCommand);
  reply->Head->Echo = request.Packet()->Head->Echo;
  Server.Receive(reply);
  EXPECT_EQ(Heard, "NoError a reply; ");
}

TEST_F(RequestTest, WhatIsTooLargeToBeSentIsTold) {
  Request<net::CSMailGetAllAttachReq> request;
  request->MailCount = request->AllMailID.Max() + 1;
  request.Send<net::CSMailGetAllAttachRes>();
  EXPECT_EQ(Heard, "");
  GameTimerMgr::Instance().Update();
  EXPECT_TRUE(Heard.starts_with("tip ")) << Heard;
}

TEST_F(RequestTest, AHandlerThatTakesTheResultHearsOfEverything) {
  Request<net::CSMailQueryDetailReq>().Send<&RequestTest::OnDetail>(this);
  auto refusal = MakeRef<net::CSMailQueryDetailRes>();
  refusal->Result->Ret = 3;
  Server.Reply(refusal);
  request::Receive<&RequestTest::OnDetail>(*this, CSMsgResult::MsgTimeOut, nullptr);
  request::Receive<&RequestTest::OnAttach>(*this, CSMsgResult::MsgTimeOut, nullptr);
  EXPECT_TRUE(Heard.starts_with("NoError a reply; MsgTimeOut nothing; tip ")) << Heard;
}
}  // namespace
