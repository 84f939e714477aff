// Loading bundles and assets, as the game does it: files in a folder, frames that pass.
#include "core/assets/built_in_assets.h"
#include "core/resources/test_bundles.h"
#include "core/resources/vq_resources.h"

namespace {
using Hear = IResources::AssetLoaded;

// Each test writes bundles and index files into a folder, opens them and loads through the game's
// own entry points. Direct loads answer at once; for those started with Load or on the loader
// itself, Run lets frames pass and the callbacks add their answers to Heard, in the order they
// come. The state of the pool and the logged messages show what happened besides.
struct BundleLoadTest : TestBundles {
  List<std::string> Heard;
  Hear Hearing() {
    return Hear::Fn(this, [this](Ref<Asset> asset) { Heard.push_back(TextOf(asset)); });
  }
  Handle<Task> Load(const std::string& path, Ref<BAsyncOper> oper = {}) {
    return XResource::LoadAsync(path, IsAsset<TextAsset>, Hearing(), oper);
  }
};

// Asking for one asset of A has to load the whole chain. An unknown path and an existing asset of
// the wrong type both give null.
TEST_F(BundleLoadTest, AnAssetBringsAllThatItNeeds) {
  PutChain();
  Open();
  EXPECT_EQ(VqResources::LoadTextResource("t/a"), "text of a");
  for (const char* bundle : {"a", "b", "c", "d"}) EXPECT_TRUE(IsLoaded(bundle)) << bundle;
  EXPECT_FALSE(VqResources::LoadTextResource("t/x"));
  EXPECT_FALSE(VqResources::LoadResourceAsset<GameObjectAsset>("t/a")) << "of another kind";
}

TEST_F(BundleLoadTest, APhoneHasThemInItsPackage) {
  PutChain();
  List<PackedFile> files;
  for (const std::string& file : FilesBelow(Folder)) {
    files.push_back({"assets/ab/" + file, OpenedFile(Folder + file).ReadAll()});
  }
  // The files were read into the list above, so the folder can go. After this, the answers can
  // come from nowhere but the package.
  std::filesystem::remove_all(Folder);
  Put("base.apk", WriteZip(files));
  OpenBundles(Folder + "downloads", Folder + "base.apk");
  EXPECT_EQ(VqResources::LoadTextResource("t/a"), "text of a");
  Load("t/b");
  Run(10);
  EXPECT_EQ(Heard, List<std::string>{"text of b"});
}

// Both copies of D hold the same path with different texts, so the text tells which file was read.
TEST_F(BundleLoadTest, DownloadsHideWhatWasShipped) {
  PutChain();
  PutBundle("downloads/d", {{"t/d.txt", "newer"}});
  Open();
  EXPECT_EQ(VqResources::LoadTextResource("t/d"), "newer");
}

// B is read directly and A over several frames, so that both ways have to decipher. The list names
// the files with their extension.
TEST_F(BundleLoadTest, EncipheredBundlesLoadOnBothWays) {
  PutChain();
  PutBundle("a", {{"t/a.txt", "secret a"}}, true);
  PutBundle("b", {{"t/b.txt", "secret b"}}, true);
  Put("enc_list.bytes", R"(["a.ab","b.ab"])");
  Open();
  EXPECT_EQ(VqResources::LoadTextResource("t/b"), "secret b");
  Load("t/a");
  Run(10);
  EXPECT_EQ(Heard, List<std::string>{"secret a"});
}

// Covers an archive cut in half, bytes that are no archive, an empty file and a changed byte. Each
// path is tried directly and over frames.
TEST_F(BundleLoadTest, BrokenBundlesGiveNone) {
  PutChain();
  std::string whole = WriteZip({{"t/a.txt", std::string(5000, 'x')}});
  Put("a.ab", whole.substr(0, whole.size() / 2));
  Put("b.ab", "no archive");
  Put("c.ab", "");
  std::string damaged = whole;
  damaged[45] ^= 0x55;
  Put("d.ab", damaged);
  Open();
  for (const char* path : {"t/a", "t/b", "t/c", "t/d"}) {
    EXPECT_FALSE(VqResources::LoadTextResource(path)) << path;
    Load(path);
  }
  Run(20);
  // Four answers are expected, as a failed load must still call back rather than leave its caller
  // waiting.
  EXPECT_EQ(Heard, (List<std::string>{"none", "none", "none", "none"}));
}

// Wherever the damage lies, the bundle that came with the game is used, and kDamaged lists what to download again.
TEST_F(BundleLoadTest, OneWrongBitMakesABundleLessThanWhole) {
  const std::string whole = WriteZip({{"t/a.txt", "text of a"}, {"t/b.txt", "text of b"}});
  EXPECT_TRUE(AssetBundle::Open("a", whole)->IsWhole());
  for (std::string_view name : {"t/a.txt", "t/b.txt"}) {
    std::string damaged = whole;
    // The first match is the name in the file's local header, not in the directory at the end. For
    // "t/a.txt" that is 30, so 30 + 7 + 3 = 40 is the fourth byte of the content.
    damaged[damaged.find(name) + name.size() + 3] ^= 1;  // the file's content follows its name
    EXPECT_FALSE(AssetBundle::Open("a", damaged)->IsWhole());
  }
}

// The downloads are damaged in different ways, among them an index that breaks off inside its
// JSON. Each has to give way to the shipped file without harming the others.
TEST_F(BundleLoadTest, ADamagedDownloadGivesWay) {
  PutChain();
  std::string text(5000, 'x');
  std::string whole = WriteZip({{"t/a.txt", text}});
  std::string flipped = whole;
  flipped[whole.size() / 2] ^= 0x55;
  Put("downloads/a.ab", flipped);
  Put("downloads/b.ab", whole.substr(0, whole.size() / 2));
  Put("downloads/c.ab", "");
  Put("downloads/d.ab", std::string(3000, '\0'));
  Put("downloads/deps.bytes", R"({"a":["b)");
  Open();
  EXPECT_EQ(VqResources::LoadTextResource("t/a"), "text of a");
  EXPECT_TRUE(IsLoaded("d")) << "the index that came with the game tells what A needs";
  for (const char* name : {"b", "c", "d"}) {
    EXPECT_EQ(VqResources::LoadTextResource(std::string("t/") + name), std::string("text of ") + name);
  }
  // The list has one file name per line, with the extension, and includes the broken index.
  std::string list = OpenedFile(Folder + "downloads/damaged.bytes").ReadAll();
  for (const char* name : {"a.ab\n", "b.ab\n", "c.ab\n", "d.ab\n", "deps.bytes\n"}) {
    EXPECT_NE(list.find(name), list.npos) << name;
  }
  EXPECT_FALSE(std::filesystem::exists(Folder + "downloads/a.ab"));
}

// The second load waits because its path is already loading, and the third follows the nodes of
// the first. Stopping the first must let both finish.
TEST_F(BundleLoadTest, AStoppedLoadHoldsNobodyUp) {
  PutChain();
  Open();
  Handle<Task> first = Load("t/a");
  Run(2);
  ASSERT_TRUE(AssetBundleLoader::Instance()->IsHaveLoadingTask());
  Load("t/a");
  auto bundle =
      AssetBundleLoader::BundleLoaded::Fn(this, [this](const std::string& name, Ref<AssetBundle> loaded) {
        Heard.push_back(name + (loaded ? " is there" : " is missing"));
      });
  AssetBundleLoader::Instance()->StartLoadAssetBundleAsync("a", {}, bundle, "", true);
  StopRoutine(first);
  // The stopped load took its nodes with it, and the waiting loads take over when the next frames
  // run.
  EXPECT_FALSE(AssetBundleLoader::Instance()->IsHaveLoadingTask());
  Run(10);
  // The bundle is reported first, since the asset load goes on for further frames after its
  // bundles are there.
  EXPECT_EQ(Heard, (List<std::string>{"a is there", "text of a"}));
  // The stopped load must not leave its stack open, as an open stack keeps MayExpireNow false.
  EXPECT_EQ(AssetBundlePool::Instance()->GetStat().abLoadingStackCount, 0);
}

TEST_F(BundleLoadTest, SixLoadsRunAndTheSeventhWaits) {
  PutBundle("zadoz_shader", {});
  std::string index;
  for (char c = 'a'; c <= 'h'; ++c) {
    std::string name(1, c);
    PutBundle(name, {{"t/" + name + ".txt", name}});
    // Makes entries such as "a":["t_a"], in which the slash of "t/a" is written as an underscore.
    index += (index.empty() ? "" : ",") + Format("\"{0}\":[\"t_{0}\"]", name);
  }
  Put("resources.bytes", "{" + index + "}");
  Open();
  for (char c = 'a'; c <= 'h'; ++c) Load(std::string("t/") + c);
  Run(1);
  // All eight have had their first frame; the limit let six of them in, and the other two ask
  // again every frame.
  EXPECT_EQ(AssetBundleLoader::Instance()->GetAsyncLoadingResourceCount(), 6);
  Run(20);
  EXPECT_EQ(Heard.Count(), 8);
}

TEST_F(BundleLoadTest, ACancelledLoadCallsNobodyButIsCached) {
  PutChain();
  Open();
  XResCacheMgr::Instance().RegCacheResPath({"t/", 60});
  auto oper = MakeRef<BAsyncOper>();
  Load("t/a", oper);
  Run(2);
  // By now the load is past its own check for cancellation, so it runs to its end and fills the
  // cache, but its callback stays silent.
  oper->Cancel();
  Run(10);
  EXPECT_TRUE(Heard.empty());
  EXPECT_EQ(Log.Count("curr operation is cancel: t/a"), 1);
  EXPECT_FALSE(Load("t/a")) << "the cache answers inside the call";
  EXPECT_EQ(Heard, List<std::string>{"text of a"});
}

TEST_F(BundleLoadTest, UnusedBundlesGoAfterAWhileOneLevelAtATime) {
  PutChain();
  Open();
  Run(1, 2);  // a start in the first second counts as no start
  AssetBundlePool& pool = *AssetBundlePool::Instance();
  pool.StartAutoExpire();
  VqResources::LoadTextResource("t/a");
  EXPECT_EQ(pool.GetStat().abUnusedCount, 1) << "the others are needed by it";
  // A is still there after 19 seconds and gone by 22. Its dependencies then become unused and go
  // within 3 more seconds, not after another wait as long as the first.
  Run(19, 1);
  EXPECT_TRUE(IsLoaded("a"));
  Run(3, 1);
  EXPECT_FALSE(IsLoaded("a"));
  Run(3, 1);
  EXPECT_EQ(pool.GetAllAssetBundleCount(), 1) << "only the shaders stay";
}

// Automatic expiry isn't started in this test: D goes by way of the waiting list, which is worked
// off in a later frame.
TEST_F(BundleLoadTest, TablesLeaveNoBundleBehind) {
  PutChain();
  Open();
  EXPECT_EQ(XResource::LoadTable("t/d"), "text of d");
  EXPECT_TRUE(IsLoaded("d")) << "more may be read from it in this frame";
  Run(3);
  EXPECT_FALSE(IsLoaded("d"));
  EXPECT_FALSE(XResource::LoadTable("t/x"));
}

// One call must free A and then what A alone had needed. C is listed as never expiring, so false
// spares it and true doesn't.
TEST_F(BundleLoadTest, UnloadingFreesAWholeChain) {
  PutChain();
  Put("never_expire.bytes", "c\n");
  Open();
  VqResources::LoadTextResource("t/a");
  VqResources::UnloadUnusedAb(false);
  EXPECT_FALSE(IsLoaded("d"));
  EXPECT_TRUE(IsLoaded("c"));
  VqResources::UnloadUnusedAb(true);
  EXPECT_FALSE(IsLoaded("c"));
}

// A second reference by the same owner is logged and not counted, and an owner without a reference
// can't release one. A single DecRef by "someone" therefore leaves B unused.
TEST_F(BundleLoadTest, UnbalancedReferencesChangeNothing) {
  PutChain();
  Open();
  VqResources::LoadTextResource("t/b");
  AssetBundlePool& pool = *AssetBundlePool::Instance();
  pool.AddRef("b", "someone");
  pool.AddRef("b", "someone");
  pool.DecRef("b", "nobody");
  EXPECT_EQ(Log.Count("repeat assetbundle"), 1);
  EXPECT_EQ(Log.Count("DecRef failed"), 1);
  pool.DecRef("b", "someone");
  VqResources::UnloadUnusedAb(false);
  EXPECT_FALSE(IsLoaded("b"));
}
}  // namespace
