#include "core/service/vq_web_view.h"
#include "engine/platform/platform.h"
#include "features/social/mail/mail_data_mgr.h"
#include "features/social/mail/mail_ui.h"
#include "game/event/ICommUI.h"
#include "game/event/IMailUI.h"
#include "game/red_point/red_points.h"
#include "game/text/time_util.h"
#include "proto/mail.h"
#include "proto/result.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/web_page/web_page.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
constexpr int32_t kOpenMailboxSound = 206;
constexpr int32_t kOpenMailSound = 1000;

std::string DayOf(uint32_t time) {
  using enum DateFormatParam::Part;
  return TimeUtil::GetDateFormat(time, {.mask = kYear | kMonth | kDay, .strYear = "-", .strMonth = "-"});
}

std::string SecondOf(uint32_t time) {
  return TimeUtil::GetDateFormat(
      time, {.mask = 63, .strYear = "-", .strMonth = "-", .strDay = " ", .strHour = ":", .strMin = ":"});
}

std::string ExpiryText(int32_t secondsLeft) {
  return secondsLeft > 0 ? G::R(21210077, TimeUtil::GetTimeStr(static_cast<float>(secondsLeft))) : G::R(21210078);
}
}  // namespace

struct MailContentUI : Bound<MailContentUI, MailContentUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override { m_textBody->OnLink.Add<&MailContentUI::OnClickLink>(this); }
  void RegisterEvent() override { AddUIEvent<&MailContentUI::OnGetReward>(IMailUI_Event::GetReward); }
  void OnCreate() override { UIButton::PlaySound(kOpenMailSound); }

  void RefreshData(const Ref<net::CSMailData>& detail) {
    m_mailDetail = detail;
    m_textTitle->SetText(detail->Title);
    m_textSendTime->SetText(SecondOf(detail->SendTime));
    m_textSolution->SetText(G::R(20180004));
    m_textBody->SetText(detail->Content);

    bool hasReward = detail->AttachData->AwardItemCnt > 0;
    m_goReward->SetActive(hasReward);
    m_goBg->SetActive(hasReward);
    m_btnReceive->SetActive(detail->AttachFetched == 0);
    m_goRewardFetch->SetActive(detail->AttachFetched != 0);
    ShowRewards(*this, m_rewardList, *detail->AttachData, m_tfRewardRoot, m_itemReward);
  }

  void OnClickReceiveBtn() {
    if (m_mailDetail) MailDataMgr::Instance().FetchMailAttach(m_mailDetail->MailID);
  }

 private:
  void OnGetReward(uint64_t mailId) {
    if (m_mailDetail && m_mailDetail->MailID == mailId) Close();
  }
  void OnClickLink(const std::string& url) { Platform::Get().OpenAddress(url); }

  Ref<net::CSMailData> m_mailDetail;
  std::vector<Handle<RewardItem>> m_rewardList;
};

static void OpenMail(const Ref<net::CSMailData>& detail) {
  UISys::Mgr().ShowWindowAsync<MailContentUI>([&](auto window) { window->RefreshData(detail); });
}

struct MailItem : Bound<MailItem, MailItemView, UIEventItem<MailItem>> {
  void BindMemberProperty() override { BindClickEvent<&MailItem::OnClick>(this); }

  void RefreshData(const Ref<net::CSMailListData>& mail) {
    m_mailInfo = mail;
    m_textTitle->SetText(mail->Title);
    m_textBeforeTime->SetText(TimeUtil::GetSpanTimeFormat(mail->SendTime, true));
    m_textTime->SetText(DayOf(mail->SendTime));
    Countdown::Show(m_textFinishTime, mail->ExpireTime, &ExpiryText);

    bool hasAttach = mail->HaveAttach != 0;
    bool isDone = MailDataMgr::IsDone(*mail);
    UISpriteHelper::SetSprite(m_imgIcon, UICommonCfg::GetMailReadStateImg(isDone));
    UISpriteHelper::SetSprite(m_imgReward, UICommonCfg::GetMailStateRewardImg(isDone));
    m_imgIcon->SetGray(isDone);
    m_imgReward->SetGray(isDone);
    m_imgReward->SetActive(hasAttach);
    m_imgCover->SetActive(isDone);
    m_tfRedPoint->SetActive(!isDone);
  }

 private:
  // A mail that was opened before is shown at once, without a request.
  void OnClick(Handle<MailItem>) {
    Ref<net::CSMailData> detail = MailDataMgr::Instance().GetMailData(m_mailInfo->MailID);
    detail ? OpenMail(detail) : MailDataMgr::Instance().QueryMailDetail(m_mailInfo->MailID);
  }

  Ref<net::CSMailListData> m_mailInfo;
};

struct MailUI : Bound<MailUI, MailUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override {
    AddUIEvent<&MailUI::RefreshMailList>(IMailUI_Event::UpdateMail);
    AddUIEvent<&MailUI::OnMailArrives>(IMailUI_Event::RefreshMailData);
  }
  void OnCreate() override {
    RefreshMailList();
    MailDataMgr::Instance().QueryMailList();
    UIButton::PlaySound(kOpenMailboxSound);
  }
  void OnDestroy() override { GameEvent::Get<ICommUI>().ShowMoreUI(false); }

  void OnClickReceiveAllBtn() { MailDataMgr::Instance().FetchAllMailAttach(); }
  void OnClickDeleteAllBtn() { MailDataMgr::Instance().OnDelRewardedMail(); }
  void OnClickBackBtn() { Close(); }

 private:
  void RefreshMailList() {
    const auto& mails = MailDataMgr::Instance().GetMailList();
    m_goMailList->SetActive(!mails.empty());
    m_goNoMailBg->SetActive(mails.empty());
    m_tfRedPoint->SetActive(MailDataMgr::Instance().HasUnGetMail());
    ShowAll(m_mailItems, mails, m_tfMailRoot, &MailItem::RefreshData);
  }
  void OnMailArrives(Ref<net::CSMailData> detail) {
    if (MailDataMgr::Instance().CheckSame(detail->MailID)) OpenMail(detail);
  }

  std::vector<Handle<MailItem>> m_mailItems;
};

struct MailLinkUI : Bound<MailLinkUI, MailLinkUIView, UIWindow> {
  void Init(const std::string& title, const std::string& contentUrl) {
    m_textTitle->SetText(title);
    ShowWebPage(*m_textContent, contentUrl);
  }
  void OnClickAgreeBtn() {
    VqWebView::CloseWebView();
    Close();
  }
};

struct MailUIController : IUiController {
  using Self = MailUIController;
  void RegUIMessage() override {
    GameEvent::AddListener<&Self::ShowMailLinkUI>(IMailUI_Event::ShowMailLinkUI, this);
  }
  void ShowMailLinkUI(const std::string& title, const std::string& contentUrl) {
    UISys::Mgr().ShowWindowAsync<MailLinkUI>([&](auto window) { window->Init(title, contentUrl); });
  }
};

void InGame_mail() {
  RegisterWindows<MailUI, MailContentUI, MailLinkUI>();
  AddController<MailUIController>();
  AddModule<MailDataMgr>();
  AddMainButton(ResDef::FuncType::FUNC_TYPE_MAIL, {MainButtonPlace::More, 10},
                {.Click = [] { UISys::Mgr().ShowWindowAsync<MailUI>(); }});
  AddRedPoint(ResDef::FuncType::FUNC_TYPE_MAIL, &MailDataMgr::HasUnReadOrUnGetMail, IMailUI_Event::UpdateMail);
}
