// The mailbox: a few letters that everybody finds, and what other pages send. The page to copy.
#include <utility>

#include "proto/mail.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
struct Letter {
  const char *Title, *Content;
  uint32_t HoursOld;
  uint32_t HoursLeft;  // until the letter expires; 0: it stays
  std::vector<Reward> Rewards;
  bool IsForNewcomers = true;  // else the letter speaks of what was before
};

const Letter kLetters[] = {
    {"欢迎来到花园",
     "欢迎来到花园！\n种下第一颗种子，守护你的花园。",
     1,
     0,
     {{kGold, 0, 300}, {kItem, 3001, 5}, {kDiamonds, 0, 50}, {kItem, 3010, 1}}},
    {"花园新鲜事",
     "花园里每天都有新鲜事。\n看看<color=#2e7ad6><a "
     "href=https://news.example/garden>最近发生了什么</a></color>，再领取一份礼物。",
     5,
     48,
     {{kItem, 2101, 1}, {kGold, 0, 120}}},
    {"更新公告", "新版本已经发布：\n1. 新的植物\n2. 新的关卡\n3. 修复了一些问题", 30, 0, {}, false},
    {"你反馈的问题已经修好了，谢谢你", "谢谢你的反馈，问题已经修好了。", 80, 1, {}, false},
};

class Mailbox {
 public:
  explicit Mailbox(GameServer& server) : m_server(server) {}

  void TellOfNews() {
    Tell<net::CSMailQueryNewNumRes>(m_server, [](auto& told) { told.NewMailNum = 1; });
  }

  // Lists the letters since a time, also those of the same second: another one may have come in it. When there are
  // more than a reply holds, the player is told to ask again.
  void List(uint32_t since, net::CSMailQueryListRes& reply) {
    for (const Mail& mail : Mine()) {
      if (HasExpired(*mail) || mail->SendTime < since || reply.MailCount == reply.MailListData.Max()) continue;
      net::CSMailListData& entry = *reply.MailListData[reply.MailCount++];
      entry.MailID = mail->MailID;
      entry.Title = mail->Title;
      entry.SendTime = mail->SendTime;
      entry.ExpireTime = mail->ExpireTime;
      entry.ReadTime = mail->ReadTime;
      entry.HaveAttach = mail->AttachData->AwardItemCnt > 0;
      entry.AttachFetched = mail->AttachFetched;
    }
    const int32_t most = reply.MailListData.Max();
    if (reply.MailCount == most && reply.MailListData[most - 1]->SendTime > since) TellOfNews();
  }

  // A reply holds the letter even when it can't be read any more. The same is true for each entry of TakeAll.
  template <class Reply>
  void Read(uint64_t id, Reply& reply) {
    reply.MailData = Find(id);
    RefuseUnless(!HasExpired(*reply.MailData), kExpired);
    if (reply.MailData->ReadTime == 0) reply.MailData->ReadTime = m_server.Now();
  }
  void Take(uint64_t id, net::CSMailGetAttachRes& reply) {
    Require(Find(id)->AttachFetched == 0 && Find(id)->AttachData->AwardItemCnt > 0, "a mail has nothing to take");
    Read(id, reply);
    reply.MailData->AttachFetched = 1;
    GiveAndShow(m_server, *reply.MailData->AttachData);
  }
  void TakeAll(const net::CSMailGetAllAttachReq& asked, net::CSMailGetAllAttachRes& reply) {
    Require(asked.MailCount > 0, "no mail is asked for");
    for (int32_t i = 0; i < asked.MailCount; ++i) {
      net::MailGetAttachEntry& entry = *reply.MailGetAllAttach[reply.MailCount++];
      if (!IsGranted([&] { Read(asked.AllMailID[i], entry); })) {
        entry.Result->Ret = kExpired;
      } else if (std::exchange(entry.MailData->AttachFetched, 1) == 0) {
        GiveRewards(m_server, *entry.MailData->AttachData);
      }
    }
  }

  void Send(const std::string& title, const net::CSBootyAwardList& rewards) {
    const bool isNews = rewards.AwardItemCnt == 0;  // the title tells of something that he has already
    Mail mail = Add(Mine(), title, isNews ? "快去看看吧！" : "这是你的奖励，请查收。");
    rewards.CopyTo(mail->AttachData);
    TellOfNews();
  }

 private:
  static constexpr uint32_t kExpired = 21001062;
  using Mail = Ref<net::CSMailData>;
  using Mails = std::vector<Mail>;

  Mails& Mine() {
    auto [place, isNew] = m_mails.try_emplace(m_server.Asking());
    const bool isNewcomer = m_server.AskingPlayer().IsNewcomer;
    for (const Letter& letter : kLetters) {
      if (isNew && (letter.IsForNewcomers || !isNewcomer)) Deliver(letter, place->second);
    }
    return place->second;
  }
  void Deliver(const Letter& letter, Mails& mails) const {
    constexpr uint32_t kHour = 3600;
    Mail mail = Add(mails, letter.Title, letter.Content);
    if (!m_server.AskingPlayer().IsNewcomer) mail->SendTime -= letter.HoursOld * kHour;
    if (letter.HoursLeft != 0) mail->ExpireTime = m_server.Now() + letter.HoursLeft * kHour;
    AddRewards(*mail->AttachData, letter.Rewards);
  }
  Mail Add(Mails& mails, const std::string& title, const std::string& content) const {
    Mail mail = mails.emplace_back(MakeRef<net::CSMailData>());
    mail->MailID = mails.size();
    mail->Title = title;
    mail->Content = content;
    mail->SendTime = m_server.Now();
    return mail;
  }
  const Mail& Find(uint64_t id) {
    Require(id - 1 < Mine().size(), "there is no such mail");
    return Mine()[id - 1];
  }
  bool HasExpired(const net::CSMailData& mail) const {
    return mail.ExpireTime != 0 && mail.ExpireTime <= m_server.Now();
  }

  GameServer& m_server;
  std::map<uint32_t, Mails> m_mails;  // by account
};
}  // namespace

void Page_mailbox(GameServer& server) {
  auto mails = std::make_shared<Mailbox>(server);
  server.OnEnter([=] { mails->TellOfNews(); });
  Answer<net::CSMailQueryListReq, net::CSMailQueryListRes>(
      server, [=](const auto& asked, auto& reply) { mails->List(asked.LatestTime, reply); });
  Answer<net::CSMailQueryDetailReq, net::CSMailQueryDetailRes>(
      server, [=](const auto& asked, auto& reply) { mails->Read(asked.MailID, reply); });
  Answer<net::CSMailGetAttachReq, net::CSMailGetAttachRes>(
      server, [=](const auto& asked, auto& reply) { mails->Take(asked.MailID, reply); });
  Answer<net::CSMailGetAllAttachReq, net::CSMailGetAllAttachRes>(
      server, [=](const auto& asked, auto& reply) { mails->TakeAll(asked, reply); });
  server.SendMail = [=](const std::string& title, const auto& rewards) { mails->Send(title, rewards); };
  server.Gm("letter", [=](const GmWords& words) {  // a title, and the items that come with the letter
    net::CSBootyAwardList rewards;
    for (size_t i = 1; i < words.size(); ++i) AddReward(rewards, kItem, NumberIn(words, i), 1);
    mails->Send(words.empty() ? "一份礼物" : words[0], rewards);
  });
}

}  // namespace stand_in
