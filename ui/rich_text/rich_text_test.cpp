#include "core/time/game_time.h"
#include "engine/ui/test_stage.h"
#include "ui/rich_text/rich_text_item.h"

namespace {
struct RichText : TestStage {
  struct Seen : RichTextItem {
    using RichTextItem::Drawn;
    using RichTextItem::OnLinkClick;
  };
  Seen& Make() { return static_cast<Seen&>(Root->Add<RichTextItem>()); }
};

std::string s_clicked;

struct Link : IQexLinkParam {
  void InitParam(const std::string& format, const std::any& value) override {
    m_name = format.substr(3, 4) + (value.has_value() ? std::any_cast<const char*>(value) : "");
  }
  std::string GetText() const override { return m_name; }
  void LinkOnClick() override { s_clicked += m_name; }
  std::string m_name;
};
struct Links : IQexLinkParamCreator {
  std::unique_ptr<IQexLinkParam> CreateParam() override { return std::make_unique<Link>(); }
};

TEST_F(RichText, HoldsPicturesInBrackets) {
  Seen& text = Make();
  struct Case {
    const char* Given;
    const char* Drawn;
  };
  for (const Case& c : {Case{"[icon_gold]20", "<img=gold>20"},
                        {"[a] [b", "[a] [b"},
                        {"a\tb", "a    b"},
                        {"<color=red>x</color>", "<color=red>x</color>"},
                        {"[1|name|1|2|3|4]!", "!"},
                        {"", ""}}) {
    text.UpdateLabel(c.Given);
    EXPECT_EQ(text.Drawn(), c.Drawn) << c.Given;
  }
}

TEST_F(RichText, MovesItsEmoji) {
  for (int frame : {3, 1, 2}) {
    RichTextCfgHelper::AddExpressData("[:)]", "smile" + std::to_string(frame), frame);
  }
  Seen& text = Make();
  text.UpdateLabel("hi [:)]");
  std::string seen;
  GameTime::deltaTime = 0.1f;
  for (int i = 0; i < 8; ++i) {
    std::string now = text.Drawn().substr(8);
    if (!seen.ends_with(now)) seen += now;
    text.LateUpdate();
  }
  EXPECT_TRUE(seen.starts_with("smile1>smile2>smile3>smile1>")) << seen;
}

TEST_F(RichText, TapsOnLinksReachTheirMaker) {
  RichTextCfgHelper::LinkParamCreator = std::make_unique<Links>();
  Seen& text = Make();
  text.UpdateExData("+");
  text.UpdateLabel("see [1|Ada |1|2|3|4]");
  EXPECT_EQ(text.Drawn(), "see <a href=0>Ada +</a>");
  text.OnLinkClick("0");
  text.OnLinkClick("1");
  EXPECT_EQ(s_clicked, "Ada +");
  RichTextCfgHelper::LinkParamCreator = nullptr;
}
}  // namespace
