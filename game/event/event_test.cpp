#include <gtest/gtest.h>

#include <functional>

#include "core/log/vq_logger.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/IMailUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"

namespace {
const auto& kChange = IShopLogicEvent_Event::OnShopDataChange;

std::string heard;
void Send() {
  heard.clear();
  GameEvent::Get<IShopLogicEvent>().OnShopDataChange();
}

// One letter for each call, and whatever else it is told to do.
struct Listener : Object {
  explicit Listener(char name) : Name(name) {}
  void Hear() {
    heard += Name;
    if (Then) std::exchange(Then, nullptr)();
  }
  EventLink Listen() { return GameEvent::AddListener<&Listener::Hear>(kChange, this); }
  void Leave() { GameEvent::RemoveListener<&Listener::Hear>(kChange, this); }
  char Name;
  std::function<void()> Then;
};

struct EventTest : testing::Test {
  ~EventTest() override {
    for (EventLink link : Links) GameEvent::RemoveListener(link);
  }
  void Listen(Listener& listener) { Links.push_back(listener.Listen()); }
  Listener A{'a'}, B{'b'}, C{'c'};
  std::vector<EventLink> Links;
};

TEST_F(EventTest, HandlersRunInOrderAndOncePerSend) {
  Send();
  EXPECT_EQ(heard, "");
  Listen(A);
  Listen(B);
  EXPECT_FALSE(A.Listen());
  Send();
  EXPECT_EQ(heard, "ab");
  A.Leave();
  Send();
  EXPECT_EQ(heard, "b");
}

TEST_F(EventTest, ChangesDuringASendCountFromTheNextOneOn) {
  Listen(A);
  Listen(B);
  A.Then = [&] { Listen(C); };
  Send();
  EXPECT_EQ(heard, "ab");
  Send();
  EXPECT_EQ(heard, "abc");
  A.Then = [&] {
    B.Leave();
    EXPECT_FALSE(B.Listen()) << "it is still there";
  };
  Send();
  EXPECT_EQ(heard, "abc");
  Send();
  EXPECT_EQ(heard, "ac");
  A.Then = [&] {
    Listen(B);
    B.Leave();
  };
  Send();
  Send();
  EXPECT_EQ(heard, "ac");
}

TEST_F(EventTest, ANestedSendLeavesTheOuterOneItsHandlers) {
  Listen(A);
  Listen(B);
  Listen(C);
  A.Then = [&] {
    GameEvent::Get<IShopLogicEvent>().OnShopDataChange();
    A.Leave();
  };
  Send();
  EXPECT_EQ(heard, "aabcbc");
  Send();
  EXPECT_EQ(heard, "bc");
}

TEST_F(EventTest, AfterAHandlerThrewTheRemovedOnesAreGone) {
  Listen(A);
  Listen(B);
  A.Then = [&] {
    B.Leave();
    throw GameError("no");
  };
  EXPECT_THROW(Send(), GameError);
  EXPECT_EQ(heard, "a");
  Send();
  EXPECT_EQ(heard, "a");
  Listen(B);
  Send();
  EXPECT_EQ(heard, "ab");
}

TEST_F(EventTest, ADestroyedListenerHearsNothing) {
  Listener* window = new Listener('w');
  Listen(A);
  window->Listen();
  A.Then = [&] { Destroy(window); };
  Send();
  EXPECT_EQ(heard, "a");
  FreeDestroyed();
  Send();
  EXPECT_EQ(heard, "a");
}

struct Purse {
  void OnGold(uint32_t before, uint32_t now) { heard = Format("{0}>{1}", before, now); }
  void OnNothing() {}
  void OnWrongTypes(int32_t, int32_t) {}
  void OnText(std::string) {}
};

template <auto Method, class Id>
constexpr bool Fits = requires(Id id, Purse* purse) {
  GameEvent::AddListener<Method>(id, purse);
};

TEST(GameEvent, CarriesTypedValues) {
  Purse purse;
  EventLink link = GameEvent::AddListener<&Purse::OnGold>(IActorLogicEvent_Event::OnMainPlayerGoldChange, &purse);
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerGoldChange(10, 25);
  EXPECT_EQ(heard, "10>25");
  GameEvent::RemoveListener(link);

  using GoldId = decltype(IActorLogicEvent_Event::OnMainPlayerGoldChange);
  static_assert(Fits<&Purse::OnGold, GoldId>);
  static_assert(!Fits<&Purse::OnNothing, GoldId>);
  static_assert(!Fits<&Purse::OnWrongTypes, GoldId>);
  static_assert(Fits<&Purse::OnText, EventId<void(const std::string&)>>);
}

TEST(GameEvent, EachEventHasItsOwnNumber) {
  EXPECT_EQ(StringId::HashToString(IMailUI_Event::GetReward), "IMailUI.GetReward");
  EXPECT_NE(IMailUI_Event::GetReward, IMailUI_Event::GetAllReward);
}

TEST(GameEvent, CarriesContainersAndCallbacksAsTheyAre) {
  struct Land {
    void OnSelect(Ref<Boxed<Dict<Ptr<const ResDef::FarmSeedConfig>, int32_t>>> counts) { Seen = counts; }
    Ref<Boxed<Dict<Ptr<const ResDef::FarmSeedConfig>, int32_t>>> Seen;
  } land;
  EventLink link = GameEvent::AddListener<&Land::OnSelect>(IHomeUI_Event::OnOneKeySelect, &land);
  auto counts = MakeRef<Boxed<Dict<Ptr<const ResDef::FarmSeedConfig>, int32_t>>>();
  counts->Value[nullptr] = 3;
  GameEvent::Get<IHomeUI>().OnOneKeySelect(counts);
  EXPECT_EQ(land.Seen, counts);
  GameEvent::RemoveListener(link);
}
}  // namespace
