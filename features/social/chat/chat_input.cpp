#include "features/social/chat/chat_input.h"

#include "base/format.h"
#include "base/text.h"
#include "base/words.h"
#include "config/rows/shop.h"
#include "core/language/localization_manager.h"
#include "core/package/mini_game_lib.h"
#include "core/strings/vq_string_util.h"
#include "features/social/chat/chat_windows.h"
#include "game/chat/chat_config_mgr.h"
#include "game/event/IChatUI.h"
#include "game/event/ICommUI.h"
#include "game/player/actor_helper.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/rich_text/rich_text_cfg_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
Ref<net::CSChatSpeakRes> Left() { return ChatSys::Instance().Left(); }

// What his next message to the world costs; null while it is free.
Ptr<const ResDef::LadderPriceConfig> NextPrice() {
  constexpr int32_t kPrices = 23;
  const int32_t next = ChatSys::NextPaidChat();
  if (next == 0) return nullptr;
  return LadderPriceCfgMgr::Instance().GetLadderPriceCfg(ChatConfigMgr::Instance().GetChatParam(kPrices), next);
}
// Whether the player can pay for a message; if not, he is told. The server takes the money.
bool HasPrice() {
  const auto price = NextPrice();
  return !price || ActorHelper::CheckCurrencyEnough(ResDef::CurrencyType(price->CurrencyType),
                                                    static_cast<uint32_t>(price->CurrencyNum), true);
}
}  // namespace

void ChatInputWidget::BindMemberProperty() {
  constexpr int32_t kLetters = 50, kEnglishLetters = 240;
  const bool isEnglish =
      LocalizationManager::Instance().CurrentLanguageType() == LocalizationManager::RES_LANGUAGE_TYPE_EN;
  m_inputChat->CharacterLimit = isEnglish ? kEnglishLetters : kLetters;
  m_inputChat->OnChange.Add<&ChatInputWidget::OnInputChange>(this);
  m_inputChat->OnEnter.Add<&ChatInputWidget::OnEnter>(this);
  // The player sees his words as the others will read them.
  m_inputChat->AsSeen = Delegate<std::string(std::string_view)>::Fn(
      this, [this](std::string_view part) { return AsSent(std::string(part)); });
  m_inputChat->PieceAt =
      Delegate<size_t(std::string_view)>::Fn(this, [this](std::string_view part) { return LinkOrEmojiAt(part); });
}

void ChatInputWidget::RegisterEvent() {
  AddUIEvent<&ChatInputWidget::HandleAddInput>(IChatUI_Event::AddInput);
  AddUIEvent<&ChatInputWidget::OnSent>(IChatUI_Event::OnSendMsgSuccess);
  AddUIEvent<&ChatInputWidget::OnSent>(IChatUI_Event::SendChatInfo);  // the message itself, if the answer is lost
  AddUIEvent<&ChatInputWidget::StopWriting>(ICommUI_Event::ShowTipTitleConfirmUI);
}

// What was written to one player isn't sent to another: the line is emptied. Nor does he write on there: he may
// just have been thrown out of the league to which he wrote.
void ChatInputWidget::SetTarget(ChatMsgParam target) {
  const bool isOther = target.chatType != m_target.chatType || target.toRoleId != m_target.toRoleId;
  m_target = std::move(target);
  if (isOther) {
    Clear();
    StopWriting();
  }
  ShowCaption();
}

void ChatInputWidget::ShowCaption() {
  constexpr int32_t kSend = 20070032, kSendPaid = 20070034;
  const bool isUsedUp = m_target.chatType == kLocalWorldChat && Left() && Left()->LeftLocalWorldChatNum < 1;
  const auto price = m_target.chatType == kWorldChat ? NextPrice() : nullptr;
  std::string caption = G::R(isUsedUp ? kSendPaid : kSend);
  if (price) {
    const auto currency = static_cast<ResDef::CurrencyType>(price->CurrencyType);
    caption += Format("<img={0}>{1}", UICommonCfg::GetCurrencyIconName(currency), price->CurrencyNum);
  }
  m_textSend->SetText(caption);
  UISpriteHelper::SetSprite(m_btnSend->GetNode()->Get<Image>(), price ? "btn_gold" : "btn_green");
  UISys::Mgr().SetPaid(m_btnSend->GetNode(), price != nullptr);
}

// --- what the player writes

void ChatInputWidget::HandleAddInput(const std::string& link, const std::string& showInfo) {
  const std::string& text = m_inputChat->GetText();
  if (utf::Len16(text) + utf::Len16(showInfo) > m_inputChat->CharacterLimit) return;
  if (link != showInfo) {
    if (std::ranges::any_of(m_links, [&](const Link& each) { return each.Name == showInfo; })) return;
    m_links.push_back({showInfo, link});
  }
  m_inputChat->SetText(text + showInfo);
}

void ChatInputWidget::OnInputChange(const std::string& text) {
  // Messages go without surrogates: emoji, but also the rarest Chinese letters.
  if (std::string drawable = text; VqStringUtil::RemoveSurrogate(drawable)) return m_inputChat->SetText(drawable);
  if (!text.starts_with(m_sent)) m_sent.clear();  // he writes something else in its place
  std::erase_if(m_links, [&](const Link& each) { return text.find(each.Name) == text.npos; });
  ShowCaption();  // a new day may have begun
  if (!MiniGameLib::IsDyGame()) return;
  const auto onAnswer = [this, text](const std::string& allowed) {
    if (m_inputChat->GetText() == text) m_inputChat->SetText(allowed);  // else the player has written on
  };
  MiniGameLib::Host().SensitiveWordCheck(text, Delegate<void(const std::string&)>::Fn(this, onAnswer));
}

std::string ChatInputWidget::AsSent(std::string text) const {
  text = UICommonCfg::RemoveColorFormat(text);
  for (const Link& each : m_links) {
    if (const size_t at = text.find(each.Name); at != text.npos) text.replace(at, each.Name.size(), each.Token);
  }
  return text;
}

size_t ChatInputWidget::LinkOrEmojiAt(std::string_view part) const {
  for (const Link& each : m_links) {
    if (part.starts_with(each.Name)) return each.Name.size();
  }
  const size_t size = part.starts_with('[') ? part.find(']') + 1 : 0;  // also 0 when the bracket isn't closed
  return RichTextCfgHelper::GetExpressionData(part.substr(0, size)) ? size : 0;
}

void ChatInputWidget::Clear() {
  m_links.clear();
  m_sent.clear();
  m_inputChat->SetText("");
}
// What he has written since then stays.
void ChatInputWidget::OnSent() {
  const std::string sent = std::exchange(m_sent, "");
  m_inputChat->SetText(m_inputChat->GetText().substr(sent.size()));
  ShowCaption();
}

// What he is told may cover the field, such as that he is muted: his keys don't go there any more.
void ChatInputWidget::StopWriting() { m_inputChat->EndEdit(); }

// --- and sends

void ChatInputWidget::OnClickLinkBtn() { ToggleEmoji(Handle<Node>(m_go)); }

// The player writes on at once, without a tap into the field and before the answer has come. A key that he holds
// too long, or presses twice, has nothing more to send and ends nothing.
void ChatInputWidget::OnEnter() {
  m_inputChat->BeginEdit();
  OnClickSendBtn();
}

void ChatInputWidget::OnClickSendBtn() {
  constexpr size_t kLongest = 255;
  constexpr int32_t kTooLong = 20070025, kNoMore = 20070035;
  // The words stay until the answer comes. Meanwhile only what he adds to them is sent: he doesn't pay twice.
  const std::string text = m_inputChat->GetText();
  m_target.text = words::Trimmed(AsSent(text.substr(ChatSys::Instance().IsSpeechAwaited() ? m_sent.size() : 0)));
  const bool hasPartner = m_target.chatType != kPrivateChat || m_target.toRoleId > 1;
  if (m_target.text.empty() || !hasPartner) return;
  if (m_target.chatType == kLocalWorldChat && Left() && Left()->LeftLocalWorldChatNum < 1) return ShowTip(kNoMore);
  if (m_target.chatType == kWorldChat && !HasPrice()) StopWriting();
  if (m_target.text.size() > kLongest) return ShowTip(kTooLong);
  if (ChatSys::Instance().SendChatMsgReq(m_target)) m_sent = text;
}
