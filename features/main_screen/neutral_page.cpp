#include "features/main_screen/neutral_page.h"

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/main_screen/main_screen_ui.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "ui/main_button/main_buttons.h"

struct NeutralPage : Bound<NeutralPage, NeutralPageView, MainPage> {};

Handle<MainPage> MakeNeutralPage(UIWindowBase& screen, Handle<Node> parent, ResDef::FuncType function) {
  Handle<NeutralPage> page = screen.CreateWidgetByType<NeutralPage>(parent);
  auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(function));
  if (row) {
    page->m_imgIcon->SetSprite(row->FuncIcon);
    page->m_textName->SetText(row->FuncNameID);
  }
  return page;
}
