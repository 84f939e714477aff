// Help, surveys, phone numbers, and pages of the makers' web service.
#include "core/bundle/asset_bundle_util.h"
#include "core/json/vq_json.h"
#include "core/log/vq_logger.h"
#include "core/service/sdk_callback.h"
#include "core/service/vq_web_view.h"
#include "features/social/platform_windows/platform_data.h"
#include "features/social/platform_windows/platform_windows.h"
#include "features/social/platform_windows/platform_windows_ui.h"
#include "game/data/data_center_sys.h"
#include "game/event/IBindPhoneUI.h"
#include "game/event/IPersonalServiceUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/share/bind_phone_data_mgr.h"
#include "game/text/tips.h"
#include "proto/binding.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/web_page/web_page.h"
#include "ui/web_picture/async_image_download_behaviour.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

// Puts four windows on screen: help texts and pictures, a survey, a web page, and the binding of a
// phone number. Each window takes its data from a shared manager or from the caller of Init, and
// draws it when it is created or initialised. The survey and the page window open a web view over
// one of their nodes and close it when they are destroyed. The phone window is also driven from
// outside, by countdown events and by the SDK's answer. AddServiceWindows registers the windows
// and the controller that opens the survey on an event.
struct CustomerServiceUI : Bound<CustomerServiceUI, CustomerServiceUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override {
    AddUIEvent<&CustomerServiceUI::DoLoadImage>(IPersonalServiceUI_Event::UpdateServiceCfg);
  }
  void OnCreate() override {
    constexpr int32_t kFirstText = 21170010;
    Handle<Text> texts[] = {m_textTitle,        m_textTitleDesc,     m_textContenTitle_1,
                            m_textContenDesc_1, m_textContenTitle_2, m_textContenDesc_2};
    // The text ids run on from kFirstText in the order of the array, so m_textTitle gets 21170010
    // and m_textContenDesc_2 gets 21170015. Reordering the array mixes up the texts.
    for (int32_t i = 0; i < 6; ++i) texts[i]->SetText(G::R(kFirstText + i));
    DoLoadImage();
  }

 private:
  // Shows a picture from the web, or one that came with the game.
  static void ShowPicture(Handle<Image> image, const std::string& name) {
    // The prefix also matches https. Any other name is taken for a sprite of the game.
    if (name.starts_with("http")) return AsyncImageDownloadBehaviour::Instance().SetAsyncImage(name, image);
    image->SetActive(!name.empty());
    UISpriteHelper::SetSprite(image, name);
  }
  // Runs on creation and again on UpdateServiceCfg, so a configuration that arrives while the
  // window is open still changes the pictures.
  void DoLoadImage() {
    const ServiceDataMgr& service = ServiceDataMgr::Instance();
    ShowPicture(m_imgKF, service.ServicePic());
    ShowPicture(m_imgQRCode, service.QRCodeUrl());
  }
};

struct QuestionnaireUI : Bound<QuestionnaireUI, QuestionnaireUIView, UIWindow> {
  void OnCreate() override {
    const Ref<net::CSQuestionnaireCfg>& survey = QuestionnaireDataMgr::Instance().Cfg;
    if (!survey) return;
    m_textTitle->SetText(survey->Title);
    // The address ends in the player's ids: a Url ending in "id=", role 7, world 3 and SvrUin 9
    // give "id=7;3;9". Without a player only the title is set and no page is opened.
    const Ref<PlayerData>& player = CurPlayer();
    if (!player) return;
    // By these values the page knows who answers.
    ShowWebPage(*m_textContent, Format("{0}{1};{2};{3}", survey->Url, player->roleid,
                                       DataCenterSys::Instance().DirMgr().LoginWorldId(), player->SvrUin));
  }
  void OnDestroy() override { VqWebView::CloseWebView(); }
};

struct DaoKeAppUI : Bound<DaoKeAppUI, DaoKeAppUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnDestroy() override { VqWebView::CloseWebView(); }

  void Init(const std::string& address) {
    constexpr int32_t kDesignWidth = 750, kPageHeight = 1050, kLeastMargin = 120, kHigher = 55;
    Vec2 size = UISys::Mgr().GetCanvasWidthAndHeight();
    // On a canvas 1334 high this is (1334 - 1050) / 2 = 142. Below a height of 1290 the least
    // margin of 120 takes over, and the page shrinks instead of its margins.
    int32_t vertical = std::max(kLeastMargin, static_cast<int32_t>((size.y - kPageHeight) * 0.5f));
    int32_t side = std::max(0, static_cast<int32_t>((size.x - kDesignWidth) * 0.5f));
    // The shift by kHigher is taken from one margin and added to the other, so their sum stays the
    // same: 142 becomes 87 and 197, together still 284.
    Init({side, vertical - kHigher, side, vertical + kHigher}, address);
  }
  void Init(const PageMargins& margins, const std::string& address) {
    // Init may open a page in a window that already shows one, so the earlier page is closed
    // first.
    VqWebView::CloseWebView();
    auto units = [](int32_t margin) { return static_cast<float>(margin); };
    // The right and top margins are negated because they lead inwards from the upper right corner.
    // The rect is set before the page is opened.
    m_rectView->GetRect()->SetOffsets({units(margins.Left), units(margins.Bottom)},
                                      {-units(margins.Right), -units(margins.Top)});
    ShowWebPage(*m_textView, address);
  }
};

void ShowDaoKeApp(const std::string& address) {
  UISys::Mgr().ShowWindowAsync<DaoKeAppUI>([&](auto window) { window->Init(address); });
}
void ShowDaoKeApp(const PageMargins& margins, const std::string& address) {
  UISys::Mgr().ShowWindowAsync<DaoKeAppUI>([&](auto window) { window->Init(margins, address); });
}

struct BindPhoneInputUI : Bound<BindPhoneInputUI, BindPhoneInputUIView, UIWindow> {
  void RegisterEvent() override {
    AddUIEvent<&BindPhoneInputUI::ShowCountDown>(IBindPhoneUI_Event::UpdateCountDown);
    SDKCallback::IphoneSuccessAction.Add<&BindPhoneInputUI::OnAnswer>(this);
  }
  // The remaining time is kept outside the window, so a countdown that began before it was opened
  // goes on here.
  void OnCreate() override { ShowCountDown(BindPhoneData().RecoverTime); }
  // The callback is static and holds a pointer to this window. Without this removal a later answer
  // would be sent to a destroyed window.
  void OnDestroy() override { SDKCallback::IphoneSuccessAction.Remove<&BindPhoneInputUI::OnAnswer>(this); }

  void OnClickSendCodeBtn() {
    // The countdown is shown only if SendCode accepts the number; after that UpdateCountDown
    // events keep it going.
    if (BindPhoneData().SendCode(m_inputMobileNumber->GetText())) ShowCountDown(BindPhoneData().RecoverTime);
  }
  // The window stays open here; OnAnswer closes it.
  void OnClickConfirmBtn() {
    BindPhoneData().BindPhone(m_inputMobileNumber->GetText(), m_inputVerificationCode->GetText());
  }

 private:
  void ShowCountDown(int32_t seconds) {
    constexpr int32_t kGetCode = 21960023;
    m_textSendCodeTip->SetText(seconds > 0 ? Format("{0}s", seconds) : G::R(kGetCode));
  }
  // A "ret" of 0 closes the window. Any other value leaves it open for another try and shows
  // "info" as a tip if there is one. An answer without "ret" is ignored, and one that can't be
  // parsed is only logged.
  void OnAnswer(const std::string& text) {
    Ref<VqJsonData> json = VqJson::Deserialize(text);
    if (!json) return VqLogger::Warning("parse json failed: {0}", text);
    if (!json->ContainsKey("ret")) return;
    if (json->GetInt64DataByKey("ret") == 0) return Close();
    if (json->ContainsKey("info")) ShowTip(AssetBundleUtil::ReadJsonKey<std::string>(*json, "info"));
  }
};

struct PlatformUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&PlatformUIController::ShowQuestionUI>(IWelfareUI_Event::ShowQuestionUI, this);
  }
  void ShowQuestionUI() { UISys::Mgr().ShowNoTweenWindow<QuestionnaireUI>(); }
};

void AddServiceWindows() {
  RegisterWindows<CustomerServiceUI, QuestionnaireUI, DaoKeAppUI, BindPhoneInputUI>();
  AddController<PlatformUIController>();
}
