/*
 * Checks PageText alone with pairs of a page and its text, then the way from ShowWebPage to the
 * words on screen, with scripted answers in place of the web and a platform that records what it
 * is told to open.
 */
#include "ui/web_page/web_page.h"

#include "engine/platform/recording_platform.h"
#include "engine/ui/camera.h"
#include "engine/ui/text.h"
#include "engine/web/scripted_web.h"
#include "ui/web_page/page_text.h"
#include "ui/window/test_ui.h"

namespace {
TEST(PageTextTest, PagesKeepTheirWords) {
  // The last cases are broken or tricky pages: a "<" inside a script, a script without an end, and
  // a tag that is cut off.
  std::pair<const char*, const char*> cases[] = {
      {"", ""},
      {"just words", "just words"},
      {"<html><head><title>x</title></head><body>\n <p>One\n  line</p><p>Two</p></body></html>",
       "One line\n\nTwo"},
      {"<h1>News</h1><ul><li>a</li><li>b</li></ul>", "<size=36>News</size>\n\n• a\n• b"},
      {"5 &lt; 6 &amp;&amp; &lt;size=900&gt; &odd;", "5 ＜ 6 && ＜size=900> &odd;"},
      {"<a class=\"x\" href=\"https://a.example/b\">there</a>",
       "<color=#2e7ad6><a href=https://a.example/b>there</a></color>"},
      {"<a href=\"javascript:x()\">no</a>", "no"},
      {"<script>if (a<b) x();</script>seen<script>", "seen"},
      {"cut <off", "cut"},
  };
  for (const auto& [page, text] : cases) EXPECT_EQ(PageText(page), text) << page;
}

struct WebPageTest : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("ui/web_page");
  }
  void TearDown() override {
    // The scripted web is set globally, so it is taken away before the next test.
    Web::Use(nullptr);
    TestUI::TearDown();
  }
};

TEST_F(WebPageTest, APageThatFailsIsTriedAgain) {
  RecordingPlatform& device = RecordingPlatform::Install();
  // The two lines for the same page are its answers in turn: the first try fails, the second
  // brings the words.
  ScriptedWeb::Install(
      "https://a.example/page -> 500\n"
      "https://a.example/page -> 200 <p>Welcome</p><a href=\"https://a.example/more\">more</a>\n"
      "https://a.example/other -> 200 Other");
  Layouts::AddText("test.ui", "window Box\n  Area  @c 0,0 600x600 +Text\n");
  Node* box = Layouts::Find("UI/Box")->Clone(UISys::Mgr().CanvasTrans().Get());
  Node* node = box->Find("Area");
  Text& area = *node->Get<Text>();
  ShowWebPage(area, "https://a.example/page");
  Run(0.1f);
  Text& words = *node->Find("WebPageText/Scroll/Words")->Get<Text>();
  Vec3 corners[4];
  words.GetNode()->WorldCorners(corners);
  // Starts at the upper left corner of the words and goes 40 to the right and 15 down, onto the
  // link that tries again.
  Pointer::Tap(UISys::Mgr().GetCamera()->WorldToScreen({corners[0].x, corners[2].y, 0}) + Vec2{40, -15});
  Run(0.1f);
  EXPECT_TRUE(words.GetText().starts_with("Welcome")) << words.GetText();
  words.OnLink("https://a.example/more");
  EXPECT_EQ(device.Heard, "open https://a.example/more; ");

  // Only the page that was asked for last appears.
  ShowWebPage(area, "https://a.example/page");
  // No time passes between the two calls, so the first request is cancelled before its answer is
  // shown.
  ShowWebPage(area, "https://a.example/other");
  Run(0.1f);
  // `words` is still valid because the second page uses the same node.
  EXPECT_EQ(words.GetText(), "Other");
  Destroy(box);
}
}  // namespace
