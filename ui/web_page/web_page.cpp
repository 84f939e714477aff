/*
 * Shows a page in the device's own web view, or else as text in a node below the area. For the
 * text, ReadPage sends a request and shows that it is loading, then the words from PageText or a
 * link that tries again. The node is looked up by name, so a second call can reuse the same
 * ReadPage.
 */
#include "ui/web_page/web_page.h"

#include "base/format.h"
#include "base/text.h"
#include "core/resources/vq_resources.h"
#include "core/service/vq_web_view.h"
#include "engine/platform/platform.h"
#include "engine/text/colored.h"
#include "engine/ui/camera.h"
#include "engine/ui/screen.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "engine/web/web.h"
#include "game/text/text_config_mgr.h"
#include "ui/web_page/page_text.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kLoading = 20020073;
constexpr int32_t kFailed = 20020074;
constexpr char kAgain[] = "again";  // the link that tries again; those of pages are web addresses

class ReadPage : public UiPart {
 public:
  void Load(const std::string& url) {
    constexpr size_t kLongest = 1 << 20;
    // Otherwise a slow answer for the page before could overwrite the new one.
    if (m_request) m_request->Cancel();
    m_url = url;
    Show(G::R(kLoading));
    m_request = Web::Send({.Address = url, .MostBytes = kLongest},
                          Delegate<void(WebRequest&)>::Of<&ReadPage::OnPage>(this));
  }

 protected:
  void Awake() override { Words().OnLink.Add<&ReadPage::OnLink>(this); }
  // The request calls back into this object, so it mustn't outlive it.
  void OnDestroy() override {
    if (m_request) m_request->Cancel();
  }

 private:
  Text& Words() { return *GetNode()->Find("Scroll/Words")->Get<Text>(); }
  void Show(const std::string& text) {
    Words().SetText(text);
    // The text before may have been scrolled, so each new one sets the position again.
    GetNode()->Find("Scroll")->Get<ScrollView>()->SetNormalizedPosition({0, 1});
  }
  void OnPage(WebRequest& answer) {
    std::string text = answer.Succeeded() ? PageText(utf::FromBytes(answer.Bytes)) : "";
    // A page that came but has no words is treated like one that failed.
    Show(text.empty() ? Colored(kLinkColor, Format("<a href={0}>{1}</a>", kAgain, G::R(kFailed))) : text);
  }
  void OnLink(const std::string& address) {
    address == kAgain ? Load(std::string(m_url)) : (void)Platform::Get().OpenAddress(address);
  }

  std::string m_url;
  Ref<WebRequest> m_request;
};
}  // namespace

void ShowWebPage(Text& area, const std::string& url) {
  // Any other address changes nothing; a page that is shown already stays.
  if (!Platform::IsWebAddress(url)) return;
  if (!VqWebView::IsThere()) {
    Node* page = area.GetNode()->Find("WebPageText");
    if (!page) page = VqResources::AllocGameObject("UI/WebPageText", area.GetNode()).Get();
    if (page) page->GetOrAdd<ReadPage>().Load(url);
    return;
  }
  Vec3 corners[4];
  area.GetNode()->WorldCorners(corners);
  Vec2 low = UISys::Mgr().GetCamera()->WorldToScreen(corners[0]);
  Vec2 high = UISys::Mgr().GetCamera()->WorldToScreen(corners[2]);
  Vec2 screen = Screen::Size();
  // These are distances from the left, top, right and bottom edges, not a position and a size. On
  // a screen of 750x1334, an area from (50, 100) to (700, 1200) gives 50, 134, 50, 100.
  VqWebView::OpenWebView(static_cast<int32_t>(low.x), static_cast<int32_t>(screen.y - high.y),
                         static_cast<int32_t>(screen.x - high.x), static_cast<int32_t>(low.y), url);
}
