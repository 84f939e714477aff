#include "client/login/game_notify_ui.h"

#include <algorithm>

#include "core/bundle/asset_bundle_util.h"
#include "core/json/vq_json.h"
#include "core/package/mini_game_lib.h"
#include "core/service/vq_web_view.h"
#include "engine/ui/scroll_view.h"
#include "game/data/data_center_sys.h"
#include "game/event/ICommUI.h"
#include "game/text/text_config_mgr.h"
#include "ui/web_page/web_page.h"

void NotifyTabItem::SetValue(int32_t index, const std::string& title) {
  Index = index;
  m_textSelect->SetText(title);
  m_textNoSelect->SetText(title);
}

void NotifyTabItem::SelectTab(int32_t index) {
  m_goSelect->SetActive(index == Index);
  m_goNoSelect->SetActive(index != Index);
}

void GameNotifyUI::OnCreate() {
  constexpr int32_t kOpenSound = 1015;
  UIButton::PlaySound(kOpenSound);
}

void GameNotifyUI::OnDestroy() {
  VqWebView::CloseWebView();
  GameEvent::Get<ICommUI>().ShowMoreUI(false);
}

std::string GameNotifyUI::TextOf(int32_t index, std::string_view key) const {
  const JsonValue& notice = (*m_list->m_listData)[static_cast<size_t>(index)];
  const Ref<VqJsonData>* json = std::get_if<Ref<VqJsonData>>(&notice);
  return json && *json ? AssetBundleUtil::ReadJsonKey<std::string>(**json, key) : "";
}

void GameNotifyUI::Init(const std::string& response) {
  Ref<VqJsonData> json = VqJson::Deserialize(response);
  m_list = json ? AssetBundleUtil::ReadJsonKey<Ref<VqJsonData>>(*json, "list") : nullptr;
  int32_t count = m_list ? m_list->ArrayCount() : 0;
  AdjustIconNum(m_tabs, count, m_tfTabs, m_itemTab);
  for (int32_t i = 0; i < count; ++i) {
    m_tabs[i]->SetValue(i, TextOf(i, "title"));
    m_tabs[i]->BindClickEvent<&GameNotifyUI::OnClickTab>(this);
  }
  if (count > 0) SelectTabByIndex(0);
}

void GameNotifyUI::OnClickTab(Handle<NotifyTabItem> tab) {
  VqWebView::CloseWebView();
  SelectTabByIndex(tab->Index);
}

void GameNotifyUI::SelectTabByIndex(int32_t index) {
  for (Handle<NotifyTabItem> tab : m_tabs) tab->SelectTab(index);
  m_tfTabs->GetUpwards<ScrollView>()->Reveal(*m_tabs[static_cast<size_t>(index)]->m_go);
  ShowNotifyInfo(TextOf(index, MiniGameLib::IsMiniGame() ? "descTxt" : "url"));
}

void GameNotifyUI::ShowNotifyInfo(const std::string& content) {
  bool isText = MiniGameLib::IsMiniGame();
  m_textWebArea->SetActive(!isText);
  m_scrollDesc->SetActive(isText);
  if (!isText) return ShowWebPage(*m_textWebArea, content);
  const List<WorldInfo>& worlds = WorldDir().worldList();
  bool isReviewed =
      std::any_of(worlds.begin(), worlds.end(), [](const WorldInfo& world) { return world.IsWebGLPingShen(); });
  m_textDesc->SetText(isReviewed ? G::R(20020059) : content);
}
