#include <algorithm>
#include <utility>

#include "proto/item.h"
#include "tools/stand_in_server/bag.h"

namespace stand_in {
namespace {
enum Cmd : uint16_t {
  kReward = 4040,
  kNewMail = 7002,
  kList = 7003,
  kDetail = 7005,
  kTake = 7007,
  kTakeAll = 7009,
};

struct Reward {
  uint32_t Type;  // 1 goods, 2 gold, 3 diamonds
  uint32_t Id;
  uint32_t Count;
};

struct Mail {
  std::string Title;
  const char* Content;
  uint32_t HoursOld;
  uint32_t HoursLeft;  // 0: it stays
  std::vector<Reward> Rewards;
  uint32_t ReadAt = 0;
  bool IsTaken = false;
  uint32_t SentAt = 0, ExpiresAt = 0;  // 0: never

  void SendAt(uint32_t now) {
    SentAt = now - HoursOld * 3600;
    ExpiresAt = HoursLeft != 0 ? now + HoursLeft * 3600 : 0;
  }
};

const std::vector<Mail> kMails = {
    {"欢迎来到花园",
     "欢迎来到花园！\n种下第一颗种子，守护你的花园。",
     1,
     0,
     {{2, 0, 300}, {1, 3001, 5}, {3, 0, 50}, {1, 3010, 1}}},
    {"冬日花园",
     "雪花落在花园里。\n看看<color=#2e7ad6><a "
     "href=https://news.example/winter>这个冬天有什么新鲜事</a></color>，再领取一份礼物。",
     5,
     48,
     {{1, 2101, 1}, {2, 0, 120}}},
    {"更新公告", "新版本已经发布：\n1. 新的植物\n2. 新的关卡\n3. 修复了一些问题", 30, 0, {}},
    {"你反馈的问题已经修好了，谢谢你", "谢谢你的反馈，问题已经修好了。", 80, 1, {}},
};

std::string Success() { return Out().U32(0).U8(0).Done(); }

std::string Head(uint64_t id, const Mail& mail) {
  Out out;
  out.U64(id).Text("").U32(mail.SentAt).U32(mail.ExpiresAt);
  return out.U32(mail.ReadAt).Text(mail.Title).Done();
}

std::string Entry(uint64_t id, const Mail& mail) {
  Out out;
  out.Raw(Head(id, mail)).U8(!mail.Rewards.empty()).U8(mail.IsTaken);
  return out.Zeros(mail.Rewards.empty() ? 0 : 32).Done();
}

std::string Rewards(const std::vector<Reward>& rewards) {
  Out out;
  out.U32(static_cast<uint32_t>(rewards.size()));
  for (const Reward& each : rewards) out.U32(each.Type).U32(each.Id).U32(each.Count).Zeros(20);
  return out.Done();
}

std::string Detail(uint64_t id, const Mail& mail) {
  Out out;
  out.Raw(Head(id, mail)).Text(mail.Content).U8(mail.IsTaken).Raw(Rewards(mail.Rewards));
  return out.Done();
}

class Mailbox {
 public:
  explicit Mailbox(GameServer& server) : m_server(server) {}

  // Also those of the same second: another one may have come in it.
  std::string List(uint32_t since) {
    std::string entries;
    uint32_t count = 0;
    std::vector<Mail>& mails = Mine();
    for (size_t i = 0; i < mails.size(); ++i) {
      if (HasExpired(mails[i]) || mails[i].SentAt < since) continue;
      entries += Entry(i + 1, mails[i]);
      ++count;
    }
    return Out().U32(count).Raw(entries).Done();
  }
  std::string Read(uint64_t id) {
    Mail& mail = Find(id);
    if (HasExpired(mail)) return RefuseExpired(id);
    if (mail.ReadAt == 0) mail.ReadAt = m_server.Now();
    return Success() + Detail(id, mail);
  }
  std::string Take(uint64_t id) {
    Mail& mail = Find(id);
    if (HasExpired(mail)) return RefuseExpired(id);
    if (!std::exchange(mail.IsTaken, true)) {
      for (const Reward& each : mail.Rewards) {
        auto count = static_cast<int32_t>(each.Count);
        each.Type == 1 ? GiveItems(m_server, each.Id, count) : GiveMoney(m_server, each.Type, count);
      }
    }
    return Read(id);
  }
  std::string TakeOne(uint64_t id) {
    Require(!Find(id).IsTaken && !Find(id).Rewards.empty(), "a mail has nothing left to take");
    if (HasExpired(Find(id))) return RefuseExpired(id);
    m_server.Tell(kReward, Out().U32(0).Raw(Rewards(Find(id).Rewards)).Done());
    return Take(id);
  }
  void Send(const std::string& title, const net::CSBootyAwardList& rewards) {
    Mail mail{title, "园丁朋友寄来了一些东西。", 0, 0, {}};
    for (int32_t i = 0; i < rewards.AwardItemCnt; ++i) {
      const auto& item = *rewards.AwardItem[static_cast<size_t>(i)];
      mail.Rewards.push_back({static_cast<uint32_t>(item.AwardItemType), static_cast<uint32_t>(item.AwardItemID),
                              static_cast<uint32_t>(item.AwardItemCnt)});
    }
    mail.SendAt(m_server.Now());
    Mine().push_back(mail);
    m_server.Tell(kNewMail, Out().U32(1).Done());
  }
  std::string TakeAll(In request) {
    uint32_t count = request.U32();
    Out out;
    out.U32(count);
    for (uint32_t i = 0; i < count; ++i) out.Raw(Take(request.U64()));
    Require(count > 0 && request.Rest().empty(), "a wrong count of mails");
    return out.Done();
  }

 private:
  std::vector<Mail>& Mine() {
    const auto [mails, isNew] = m_mails.try_emplace(m_server.Asking(), kMails);
    for (Mail& mail : mails->second) {
      if (isNew) mail.SendAt(m_server.Now());
    }
    return mails->second;
  }
  Mail& Find(uint64_t id) {
    Require(id - 1 < Mine().size(), "there is no such mail");
    return Mine()[id - 1];
  }
  bool HasExpired(const Mail& mail) const { return mail.ExpiresAt != 0 && mail.ExpiresAt <= m_server.Now(); }
  std::string RefuseExpired(uint64_t id) {
    constexpr uint32_t kExpired = 21001062;
    m_server.Refuse();
    return Out().U32(kExpired).U8(0).Done() + Detail(id, Find(id));
  }

  GameServer& m_server;
  std::map<uint32_t, std::vector<Mail>> m_mails;  // by account
};
}  // namespace

void Page_mailbox(GameServer& server) {
  auto mails = std::make_shared<Mailbox>(server);
  server.OnEnter([&server] { server.Tell(kNewMail, Out().U32(1).Done()); });
  server.Answer(kList, 7004, [=](const Packet& asked) { return mails->List(In(asked.Body).U32()); });
  server.Answer(kDetail, 7006, [=](const Packet& asked) { return mails->Read(In(asked.Body).U64()); });
  server.Answer(kTake, 7008, [=](const Packet& asked) { return mails->TakeOne(In(asked.Body).U64()); });
  server.Answer(kTakeAll, 7010, [=](const Packet& asked) { return mails->TakeAll(In(asked.Body)); });
  server.SendMail = [=](const std::string& title, const auto& rewards) { mails->Send(title, rewards); };
  server.Gm("letter", [=](const GmWords& words) {  // a title, and items that come with it
    net::CSBootyAwardList rewards;
    for (size_t i = 1; i < words.size(); ++i) AddReward(rewards, 1, NumberIn(words, i), 1);
    mails->Send(words.empty() ? "一份礼物" : words[0], rewards);
    return "";
  });
}

}  // namespace stand_in
