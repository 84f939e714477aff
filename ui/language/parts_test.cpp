#include "ui/language/parts.h"

#include "core/package/base_config_info.h"
#include "engine/ui/test_stage.h"
#include "engine/ui/text.h"

namespace {

struct LanguagePartsTest : TestStage {
  void SetUp() override {
    TestStage::SetUp();
    RegisterLanguageParts();
  }
  void TearDown() override {
    TestStage::TearDown();
    BaseConfigInfo::LocalAreaType = LocalAreaType::CN;
  }
  Node& ShowIn(LocalAreaType area) {
    BaseConfigInfo::LocalAreaType = area;
    Node* node = new Node("Label");
    node->AddRect().SizeDelta = {100, 30};
    node->Add<Text>().Size = 30;
    node->Add<UIOtherLanguageTfWidth>().m_width = 240;
    node->Add<UITextAreaTypeFit>().m_isHorWrap = false;
    node->Add<UITextAreaTypeFontSize>().m_fontSize = 25;
    node->Add<UITextAreaTypeSpacing>().m_value = 0.5f;
    node->Add<UIOtherLanguageHide>();
    node->SetParent(Root, false);
    return *node;
  }
};

TEST_F(LanguagePartsTest, NodesChangeOnlyWhereTextsAreInAnotherLanguage) {
  Node& chinese = ShowIn(LocalAreaType::CN);
  EXPECT_TRUE(chinese.Active());
  EXPECT_EQ(chinese.Size().x, 100);
  EXPECT_EQ(chinese.Get<Text>()->Size, 30);

  Node& english = ShowIn(LocalAreaType::US);
  Text& text = *english.Get<Text>();
  EXPECT_FALSE(english.Active());
  EXPECT_EQ(english.Size().x, 240);
  EXPECT_FALSE(text.Wrap);
  EXPECT_EQ(text.Size, 25);
  EXPECT_EQ(text.SmallestSize, 12);
  EXPECT_EQ(text.LineSpacing, 0.5f);
}

}  // namespace
