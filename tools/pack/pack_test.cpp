// From files in the sources' folders to assets in the running game.
#include "core/resources/test_bundles.h"
#include "core/resources/vq_resources.h"
#include "engine/content/content.h"
#include "engine/scene/scene.h"
#include "engine/ui/parts.h"
#include "tools/pack/packer.h"

namespace {
struct PackTest : TestBundles {
  AssetBunldeEffectCommRule Rules;

  PackTest() {
    Content::SetFolder(Folder + "content");
    Rules.m_listPack2Dir = {{"Config", 1, 1}};
    Rules.m_listIgnorAsset = {"make"};
  }
  void PutContent(const std::string& name, const std::string& text) { Put("content/" + name, text); }
  List<PackedFile> Pack() {
    Packer packer(Rules);
    packer.AddContent(Folder + "content");
    return packer.Pack();
  }
};

TEST_F(PackTest, PackedAssetsAreFoundByTheirPaths) {
  RegisterUiParts();
  PutContent("Config/Texts/en.txt", "hello");
  PutContent("Config/Texts/empty.txt", "");
  PutContent("Config/list.json", "[]");
  PutContent("make/tool.txt", "not for players");
  PutContent("shaders/outline.shader", "Game/Outline\n");
  PutContent("curves/throw.curve", "0 0 0 2\n1 1 0 0\n");
  PutContent("windows/row.ui", "widget Row\n  Name  @c 0,0 10x10\n");
  PutContent("windows/mail.ui", "window MailUI\n  First = Row\n");
  PutContent("scenes/home.ui", "asset Assets/Scenes/Home.zunda\n  Tree\n");
  for (const PackedFile& file : Pack()) Put(file.Name, file.Bytes);
  Open();
  EXPECT_EQ(VqResources::LoadTextResource("Config/Texts/en"), "hello");
  EXPECT_EQ(VqResources::LoadTextResource("Config/Texts/empty"), "");
  EXPECT_EQ(VqResources::LoadTextResource("Config/list"), "[]");
  EXPECT_FALSE(VqResources::LoadTextResource("make/tool"));
  EXPECT_TRUE(VqResources::FindShader("Game/Outline"));
  EXPECT_FALSE(VqResources::FindShader("Game/Other"));
  EXPECT_EQ(VqResources::LoadAnimationCurve("curves/throw")->Evaluate(1), 1);
  EXPECT_EQ(Content::Read("Config/Texts/en.txt"), "hello");

  Handle<Node> window = VqResources::AllocGameObject("UI/MailUI", nullptr);
  ASSERT_TRUE(window);
  EXPECT_TRUE(window->Find("First/Name"));
  VqResources::LoadScene("Home", false);
  EXPECT_FALSE(window);
  EXPECT_TRUE(Scene::Find("Home/Tree"));
}

TEST_F(PackTest, TwoAssetsWithOnePathAreRefused) {
  PutContent("art/gold.txt", "a");
  PutContent("art/gold.json", "b");
  EXPECT_THROW(Pack(), GameError);
}

TEST_F(PackTest, BundlesDontTellApartFoldersAndUnderlines) {
  PutContent("a/b_c.txt", "a");
  PutContent("a_b/c.txt", "b");
  EXPECT_THROW(Pack(), GameError);
}

TEST_F(PackTest, TheSameContentGivesTheSameFiles) {
  PutContent("a/text.txt", std::string(1000, 'x'));
  List<PackedFile> first = Pack();
  List<PackedFile> second = Pack();
  ASSERT_EQ(first.Count(), second.Count());
  for (int32_t i = 0; i < first.Count(); ++i) EXPECT_EQ(first[i].Bytes, second[i].Bytes) << first[i].Name;
}
}  // namespace
