/*
 * Shows the gold that monsters leave as coins which hop aside, lie there and then fly to the
 * counter. The factory makes a GoldDrop for each drop entity; it gets its coins from the GoldDrops
 * in `Seen` and holds them until the drop is collected or its visual is freed. Collected coins are
 * hidden and go to an idle list, from which the next drops are served. Open must come before the
 * first Drop, which needs the sample.
 */
#include "features/battle/main/gold_drops.h"

#include <algorithm>

#include "battle/board/drop_item_entity.h"
#include "battle/config/monster.h"
#include "battle/entity/visual_factory.h"
#include "client/audio/audio_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "core/util/vq_zunda_util.h"
#include "engine/effects/gains.h"
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "ui/window/ui_sys.h"

using BattleCore::DropItemEntity;
using BattleCore::EntityTypeDefine;
using BattleCore::EntityVisualEvent;
using BattleCore::EntityVisualFactory;
using BattleCore::IEntityVisual;

namespace {

constexpr int32_t kMostCoins = 10, kGoldOfCoin = 2;

class GoldDrop : public IEntityVisual {
 public:
  explicit GoldDrop(const DropItemEntity& drop) {
    if (!GoldDrops::Seen) return;
    m_coins = GoldDrops::Seen->Drop(BattleCoreUtil::ToPlace(drop.transform.Position()),
                                    drop.DropItemCfg().FuncVal[0].AsInt());
  }
  ~GoldDrop() override { Collect(); }
  void OnEntityEvent(EntityVisualEvent event, const BattleCore::VisualParam&) override {
    if (event == EntityVisualEvent::LEVEL_DROP_ITEM_COLLECTING) Collect();
  }

 private:
  void Collect() {
    // The exchange empties m_coins, so the destructor doesn't collect a second time what the event
    // has already sent off.
    const GoldDrops::Coins coins = std::exchange(m_coins, {});
    if (GoldDrops::Seen) GoldDrops::Seen->Collect(coins);
  }
  GoldDrops::Coins m_coins;
};

void PlayCoin() {
  constexpr int32_t kSound = 226;
  AudioSys::GameMgr().PlayAudioEffect(kSound);
}

IEntityVisual* Make(EntityTypeDefine, BattleCore::Entity& entity) {
  // The cast holds because Register enters Make for EntityDropItem alone.
  return new GoldDrop(static_cast<DropItemEntity&>(entity));
}
void Free(EntityTypeDefine, IEntityVisual* visual) { delete visual; }

}  // namespace

void GoldDrops::Register(EntityVisualFactory& factory) {
  factory.RegVisualFactory(EntityTypeDefine::EntityDropItem, EntityVisualFactory::Alloc::Plain<Make>(),
                           EntityVisualFactory::Free::Plain<Free>());
}

void GoldDrops::Open(Handle<Image> coin, Handle<Node> counter) {
  m_sample = coin->GetNode();
  m_counter = counter;
}

Handle<Node> GoldDrops::TakeCoin() {
  // The sample itself is never dropped, only cloned, and only when no idle coin is left.
  if (m_idle.empty()) return m_sample->Clone(m_sample->Parent());
  const Handle<Node> coin = m_idle.back();
  m_idle.pop_back();
  return coin;
}

GoldDrops::Coins GoldDrops::Drop(Vec3 place, int32_t gold) {
  constexpr float kSeconds = 0.45f, kAside = 55, kHeight = 90;
  Coins coins;
  const Vec3 start = m_sample->Parent()->World().Inverse(UISys::Instance().ConvertToUISpace(place));
  // One coin for every 2 gold, but at least 1 and at most 10: 1 gold gives 1 coin, 7 gives 3, and
  // 50 gives 10 instead of 25.
  for (int32_t i = 0; i < std::clamp(gold / kGoldOfCoin, 1, kMostCoins); ++i) {
    const Handle<Node> coin = TakeCoin();
    const Vec3 way(VqZundaUtil::RandomRangeFloat(-kAside, kAside), VqZundaUtil::RandomRangeFloat(-25, 25));
    const float height = kHeight * VqZundaUtil::RandomRangeFloat(0.7f, 1.2f);
    // A coin from the idle list was switched off by Collect, so it must be made visible again.
    coin->SetActive(true);
    coin->Scale = {1, 1, 1};
    coin->SetPosition(start);
    Tween::Value(coin.Get(), 0, 1, kSeconds,
                 Delegate<void(float)>::Fn(coin.Get(),
                                           [coin, start, way, height](float part) {
                                             // An arc over a straight way: 4 * part * (1 - part)
                                             // is 0 at both ends and 1 in the middle. With a
                                             // height of 90 the coin is 67.5 up at part 0.25 and
                                             // 90 at 0.5.
                                             coin->SetPosition(start + way * part +
                                                               Vec3(0, 4 * part * (1 - part) * height));
                                           }))
        .Start();
    coins.push_back(coin);
  }
  return coins;
}

void GoldDrops::Collect(const Coins& coins) {
  if (coins.empty() || !m_counter) return;
  // Starts from the first coin, so it comes before the loop that hides the coins.
  FlyTo("gold", static_cast<int32_t>(coins.size()), *coins.front(), *m_counter,
        Delegate<void()>::Plain<PlayCoin>());
  for (const Handle<Node>& coin : coins) {
    // A coin may be collected while it still hops. Without the cancel the old movement would go on
    // after the coin has been given to another drop.
    Tween::Cancel(coin.Get());
    coin->SetActive(false);
    m_idle.push_back(coin);
  }
}
