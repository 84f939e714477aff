#include "ui/window/web_page.h"

#include "core/service/vq_web_view.h"
#include "engine/platform/platform.h"
#include "engine/ui/camera.h"
#include "engine/ui/screen.h"
#include "engine/ui/text.h"
#include "ui/window/ui_sys.h"

static void OpenInBrowser(const std::string& url) { Platform::Get().OpenAddress(url); }

void ShowWebPage(Text& area, const std::string& url) {
  if (!VqWebView::IsThere()) {
    bool isLink = url.find_first_of("<>") == url.npos;
    area.OnLink.Clear();
    area.OnLink.Add(Delegate<void(const std::string&)>::Plain<&OpenInBrowser>());
    return area.SetText(isLink ? Format("<color=#2e7ad6><a href={0}>{0}</a></color>", url) : "");
  }
  Vec3 corners[4];
  area.GetNode()->WorldCorners(corners);
  Vec2 low = UISys::Mgr().GetCamera()->WorldToScreen(corners[0]);
  Vec2 high = UISys::Mgr().GetCamera()->WorldToScreen(corners[2]);
  Vec2 screen = Screen::Size();
  VqWebView::OpenWebView(static_cast<int32_t>(low.x), static_cast<int32_t>(screen.y - high.y),
                         static_cast<int32_t>(screen.x - high.x), static_cast<int32_t>(low.y), url);
}
