// What stays in memory after its use: assets in the cache, scene objects in the pool.
#include "base/count_allocations.h"
#include "core/resources/test_bundles.h"
#include "core/resources/vq_resources.h"
#include "engine/content/content.h"
#include "engine/layout/layouts.h"

namespace {
struct ResourceCacheTest : TestBundles {
  XResCacheMgr& Cache = XResCacheMgr::Instance();
  XGoPoolMgr& Pool = *XGoPoolMgr::Instance();

  ResourceCacheTest() {
    Content::SetFolder(Folder + "content");
    Layouts::AddText("test.ui", "asset Effect/Boom scale=2,2,2\n  Fire\n");
  }
  void UseCacheList(const std::string& rows, const std::string& persist = "") {
    Put("content/Config/CacheConfig/need_cache_list.json", rows);
    if (!persist.empty()) Put("content/Config/CacheConfig/need_persist_list.txt", persist);
    VqResources::InitCacheConfig();
    VqResources::SetGoPoolEnable(true);
    Run(1);
  }
  Handle<Node> Boom() { return VqResources::AllocGameObject("Effect/Boom", nullptr); }
};

TEST_F(ResourceCacheTest, RowsCoverBeginningsAndPersistEntriesAnyPart) {
  UseCacheList(R"([{"asset":"UI/Main","time":5,"poolcnt":2},7,{"asset":"never"}])", "Hero\n\nIgnored");
  EXPECT_EQ(Log.Count("LoadCacheAndTimeConfig failed"), 1);
  ResourceCacheConfig rules;
  EXPECT_TRUE(Cache.IsNeedCache("UI/MainWindow", rules));
  EXPECT_EQ(rules.m_cacheTime, 5);
  EXPECT_TRUE(Cache.IsNeedCache("Model/HeroFire", rules));
  EXPECT_EQ(rules.m_maxPoolCnt, GameCoreConfig::PersistCachePoolCount);
  for (const char* path : {"never", "Ignored", "ui/Main", ""})
    EXPECT_FALSE(Cache.IsNeedCache(path, rules)) << path;
}

TEST_F(ResourceCacheTest, EntriesExpireWhenNobodyAsks) {
  UseCacheList("[]", "keep");
  Ref<Asset> asset = MakeRef<TextAsset>();
  auto add = [&](const char* path, int32_t time) {
    Cache.AddCache(path, asset, LoadFromType::FROM_RESOURCE, time, false);
  };
  add("short", 3);
  add("asked", 3);
  add("for ever", 0);
  add("keep this", 3);
  for (int i = 0; i < 8; ++i) {
    Run(1, 1);
    Cache.GetCacheData("asked");
  }
  EXPECT_FALSE(Cache.IsResourceCached("short"));
  EXPECT_TRUE(Cache.IsResourceCached("asked"));
  EXPECT_EQ(Cache.CacheCount(), 2);
  Cache.RemoveAllCache();
  EXPECT_TRUE(Cache.IsResourceCached("keep this"));
  Cache.SetPauseCache(true);
  add("late", 3);
  EXPECT_FALSE(Cache.IsResourceCached("late"));
}

TEST_F(ResourceCacheTest, ACachedAssetIsAnsweredWithoutAllocation) {
  UseCacheList(R"([{"asset":"Effect/","time":5}])");
  const std::string path = "Effect/Boom";
  ASSERT_TRUE(VqResources::LoadResourceAsset<GameObjectAsset>(path));
  size_t before = allocations;
  Ref<GameObjectAsset> again = VqResources::LoadResourceAsset<GameObjectAsset>(path);
  EXPECT_EQ(allocations, before);
  EXPECT_TRUE(again);
}

TEST_F(ResourceCacheTest, ReleasedObjectsAreUsedAgainAfterARest) {
  UseCacheList(R"([{"asset":"Effect/","time":5,"poolcnt":1}])");
  Handle<Node> first = Boom();
  Handle<Node> second = Boom();
  first->Scale = {9, 9, 9};
  VqResources::DestroyObject(first);
  VqResources::DestroyObject(second);
  EXPECT_FALSE(first->Active());
  EXPECT_FALSE(second) << "the pool holds one";
  EXPECT_EQ(Log.Count("cache is full, ResPath[Effect/Boom]"), 1);
  Handle<Node> third = Boom();
  EXPECT_FALSE(third == first) << "it came back this very moment";
  Run(3, 0.2f);
  Handle<Node> fourth = Boom();
  EXPECT_TRUE(fourth == first);
  EXPECT_TRUE(fourth->Active());
  EXPECT_EQ(fourth->Scale, Vec3(2, 2, 2));
}

TEST_F(ResourceCacheTest, ATemplateStaysWhileItsObjectsAreOut) {
  UseCacheList(R"([{"asset":"Effect/","time":2,"poolcnt":4}])");
  Handle<Node> boom = Boom();
  Run(8, 1);
  EXPECT_TRUE(Cache.IsResourceCached("Effect/Boom"));
  VqResources::DestroyObject(boom);
  Run(8, 1);
  EXPECT_FALSE(Cache.IsResourceCached("Effect/Boom"));
  EXPECT_FALSE(boom) << "pooled objects go with their template";
  EXPECT_EQ(Pool.TotalPoolObjectCount(), 0);
}

TEST_F(ResourceCacheTest, DelayedReleasesHappenInOrder) {
  UseCacheList(R"([{"asset":"Effect/","time":50,"poolcnt":4}])");
  Handle<Node> late = Boom();
  Handle<Node> soon = Boom();
  Handle<Node> gone = Boom();
  VqResources::DestroyObject(late, 3);
  VqResources::DestroyObject(soon, 1);
  VqResources::DestroyObject(gone, 1);
  Destroy(gone.Get());
  Run(1, 1.5f);
  EXPECT_FALSE(soon->Active());
  EXPECT_TRUE(late->Active());
  EXPECT_EQ(Log.Count("delay destroy gameobject is freed: Effect/Boom"), 1);
  VqResources::ClearAllDelayDestroy();
  EXPECT_FALSE(late->Active());
  VqResources::FreeCacheAndPool();
  EXPECT_FALSE(late);
}

TEST_F(ResourceCacheTest, ReleasedTwiceAnObjectHasOneOwner) {
  UseCacheList(R"([{"asset":"Effect/","time":50,"poolcnt":4}])");
  Handle<Node> boom = Boom();
  VqResources::DestroyObject(boom);
  VqResources::DestroyObject(boom);
  Run(3, 0.2f);
  EXPECT_FALSE(Boom() == Boom());
}

TEST_F(ResourceCacheTest, ADelayEndsWithThePool) {
  UseCacheList(R"([{"asset":"Effect/","time":50,"poolcnt":4}])");
  VqResources::DestroyObject(Boom(), 1);
  VqResources::FreeCacheAndPool();
  Run(1, 2);
  EXPECT_EQ(Pool.TotalPoolObjectCount(), 0);
}

TEST_F(ResourceCacheTest, WhatDiesWithItsParentIsNoLongerInUse) {
  UseCacheList(R"([{"asset":"Effect/","time":50,"poolcnt":4}])");
  Handle<Node> parent = new Node("parent");
  VqResources::AllocGameObject("Effect/Boom", parent.Get());
  EXPECT_FALSE(Pool.IsNeedAutoFree("Effect/Boom"));
  Destroy(parent.Get());
  Run(3, 1);
  EXPECT_TRUE(Pool.IsNeedAutoFree("Effect/Boom"));
}

TEST_F(ResourceCacheTest, ObjectsWhoseParentIsGoneAreNotMade) {
  UseCacheList("[]");
  Handle<Node> parent = new Node("parent");
  parent->EnterScene();
  int32_t calls = 0;
  auto hear = VqResources::ObjectLoaded::Fn(this, [&calls](Handle<Node>) { ++calls; });
  VqResources::AllocGameObjectAsync("Effect/Boom", hear, parent);
  VqResources::AllocGameObjectAsync("Effect/None", hear);
  VqResources::AllocGameObjectAsync("Effect/Boom", hear);
  Destroy(parent.Get());
  Run(10);
  EXPECT_EQ(calls, 2);
}

TEST(VqResourcesTest, WithoutAServiceEveryAnswerIsNone) {
  int32_t assets = 0;
  int32_t objects = 0;
  auto asset = IResources::AssetLoaded::Fn(&assets, [&](Ref<Asset> loaded) { assets += loaded ? 100 : 1; });
  auto object = VqResources::ObjectLoaded::Fn(&objects, [&](Handle<Node>) { ++objects; });
  VqResources::LoadResourceAssetAsync("a", IsAsset<Asset>, asset);
  VqResources::PreloadResourceAssetAsync("a", Delegate<void()>::Fn(&assets, [&] { ++assets; }));
  VqResources::AllocGameObjectAsync("a", object);
  EXPECT_EQ(assets, 2);
  EXPECT_EQ(objects, 0);
  Handle<Node> node = new Node;
  VqResources::DestroyObject(node);
  EXPECT_TRUE(node);
  EXPECT_FALSE(VqResources::LoadTextResource("a"));
  Destroy(node.Get());
}
}  // namespace
