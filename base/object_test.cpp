/*
 * Checks how objects die: handles read as null, delegates and events fall silent, and counted
 * references free what they hold. Destroyed objects stay in memory until FreeDestroyed, which the
 * tests rely on when they touch a raw pointer after Destroy.
 */
#include "base/object.h"

#include <gtest/gtest.h>

#include <optional>

#include "base/delegate.h"
#include "base/ref.h"

namespace {
struct Thing : Object {
  int Hits = 0;
  void Hit() { ++Hits; }
  void Add(int n) { Hits += n; }
};

TEST(Object, DestroyedCountsAsNoneButStaysReadableUntilTheFrameEnds) {
  Thing* thing = new Thing;
  Handle<Thing> handle = thing;
  Handle<Object> base = handle;
  Destroy(thing);
  EXPECT_FALSE(handle);
  EXPECT_EQ(base, nullptr);
  EXPECT_EQ(handle, Handle<Thing>());
  EXPECT_THROW(handle->Hit(), GameError);
  EXPECT_EQ(thing->Hits, 0);
  FreeDestroyed();
  Handle<Thing> next = new Thing;  // reuses the slot of the destroyed object
  EXPECT_FALSE(handle);
  const auto call = Delegate<void()>::Of<&Thing::Hit>(next.Get());
  Retire(next.Get());
  EXPECT_TRUE(next);
  EXPECT_FALSE(call) << "nothing calls it back any more";
  FreeDestroyed();
  EXPECT_FALSE(next);
  // The count covers the whole program, so an object left by an earlier test would show here.
  EXPECT_EQ(LiveObjectCount(), 0u);
}

TEST(Delegate, ComparesMethodsAndFallsSilentWithItsOwner) {
  using Call = Delegate<void(int)>;
  Handle<Thing> a = new Thing;
  Handle<Thing> b = new Thing;
  EXPECT_EQ(Call::Of<&Thing::Add>(a.Get()), Call::Of<&Thing::Add>(a.Get()));
  EXPECT_FALSE(Call::Of<&Thing::Add>(a.Get()) == Call::Of<&Thing::Add>(b.Get()));
  int sum = 0;
  Call closure = Call::Fn(a.Get(), [&sum](int n) { sum += n; });
  Call copy = closure;
  EXPECT_EQ(copy, closure);
  copy(2);
  Destroy(a.Get());
  copy(3);
  EXPECT_EQ(sum, 2);
  EXPECT_FALSE(copy);
}

TEST(Event, MayChangeWhileItFires) {
  Event<> event;
  std::string heard;
  Thing* owner = new Thing;
  Thing* other = new Thing;
  Delegate<void()> last = Delegate<void()>::Fn(other, [&] { heard += 'c'; });
  event.Add(Delegate<void()>::Fn(owner, [&] {
    heard += 'a';
    event.Remove(last);
    event.Add(Delegate<void()>::Fn(owner, [&] { heard += 'n'; }));
  }));
  event.Add(Delegate<void()>::Fn(other, [&] {
    heard += 'b';
    Destroy(owner);
  }));
  event.Add(last);
  // The first listener takes out `last` and adds 'n' for its owner, the second destroys that
  // owner, so neither 'c' nor 'n' is heard.
  event();
  EXPECT_EQ(heard, "ab");
  // Destroy(owner) runs again here and returns at once, since the object is dying but not yet
  // freed.
  event();
  EXPECT_EQ(heard, "abb");  // no listener of the destroyed owner is called
}

TEST(Event, RemovesTheLivingListenerWhereADestroyedOneLay) {
  Event<> event;
  std::optional<Thing> thing;
  // emplace destroys the former Thing and builds the next at the same address, so the address
  // alone can't tell the two listeners apart.
  for (int life = 1; life <= 2; ++life) event.Add<&Thing::Hit>(&thing.emplace());
  event.Remove<&Thing::Hit>(&*thing);
  event();
  EXPECT_EQ(thing->Hits, 0);
}

struct Leaf;
struct Holder : RefCounted {
  Ref<Leaf> Part;  // Leaf is only declared here
};
struct Leaf : RefCounted {
  explicit Leaf(int& count) : Count(count) { ++Count; }
  ~Leaf() override { --Count; }
  int& Count;
};

TEST(Ref, FreesTheWholeTreeWithTheLastReference) {
  int leaves = 0;
  Ref<Holder> holder = MakeRef<Holder>();
  holder->Part = MakeRef<Leaf>(leaves);
  Ref<Leaf> kept = holder->Part;
  // Frees the Holder, whose Part drops the Leaf's count from 2 to 1; `kept` still holds it.
  holder = nullptr;
  EXPECT_EQ(leaves, 1);
  kept = nullptr;
  EXPECT_EQ(leaves, 0);
  EXPECT_THROW((void)holder->Part, GameError);
}
}  // namespace
