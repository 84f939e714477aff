#include "features/social/chat/chat_link.h"

#include "base/text.h"
#include "game/chat/chat_config_mgr.h"
#include "game/event/IPlantUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/features.h"
#include "game/text/text_config_mgr.h"
#include "proto/item.h"
#include "proto/item_use.h"
#include "ui/item/item_tip.h"
#include "ui/style/ui_common_cfg.h"

namespace {
enum LinkType : uint32_t { Goods = 1, BagWeaponSkill, PlantName, HomeFarm };

struct LinkAnswers {
  void OnItemDetail(const Ref<net::CSItemDetailRes>& reply) { ShowItemOfOthers(*reply->ItemDetail); }
} answers;

class ChatLinkParam : public IQexLinkParam {
 public:
  void InitParam(const std::string& strFormat, const std::any& isOnDark) override {
    m_isOnDark = isOnDark.has_value();
    std::vector<std::string_view> parts;
    for (std::string_view part : Split(std::string_view(strFormat).substr(1, strFormat.size() - 2), '|')) {
      if (!part.empty()) parts.push_back(part);
    }
    if (parts.size() != 6) return;
    ParseNumber(parts[0], m_linkType);
    m_desc = parts[1];
    for (size_t i = 0; i < 4 && ParseNumber(parts[i + 2], m_params[i]); ++i) {
    }
  }

  std::string GetText() const override {
    auto quality = static_cast<int32_t>(m_params[1]);
    auto coloured = [&](const std::string& text) {
      if (quality <= 1) return text;
      return UICommonCfg::GetColorDesc(
          m_isOnDark ? UICommonCfg::GetQualityLightColorText(quality) : UICommonCfg::GetQualityColorText(quality),
          text);
    };
    switch (m_linkType) {
      case Goods: return coloured("[" + m_desc + "]");
      case BagWeaponSkill: return m_desc;
      case PlantName: return coloured(m_desc);
      case HomeFarm: return G::R(21009002, m_desc);
      default: return "";
    }
  }

  void LinkOnClick() override {
    if (m_linkType == Goods) AskForItem();
    if (m_linkType == HomeFarm) Features().AskForFarm(m_params[0]);
    if (m_linkType == PlantName && m_params[0] != 0) {
      GameEvent::Get<IPlantUI>().ShowPlantChipTipsUI(static_cast<int32_t>(m_params[0]),
                                                     static_cast<int32_t>(m_params[2]));
    }
  }

 private:
  void AskForItem() const {
    Request<net::CSItemDetailReq> request;
    request->RoleID = m_params[2] << 32 | m_params[3];
    request->ItemGID = static_cast<uint32_t>(m_params[0]);
    request.Send<&LinkAnswers::OnItemDetail>(&answers);
  }

  uint32_t m_linkType = 0;
  std::string m_desc;
  bool m_isOnDark = false;
  uint64_t m_params[4] = {};
};

struct ChatLinkParamCreator : IQexLinkParamCreator {
  std::unique_ptr<IQexLinkParam> CreateParam() override { return std::make_unique<ChatLinkParam>(); }
};
}  // namespace

void UseChatTexts() {
  RichTextCfgHelper::LinkParamCreator = std::make_unique<ChatLinkParamCreator>();
  for (const EmojiPicture& each : ChatConfigMgr::Instance().GetEmojiPictures()) {
    RichTextCfgHelper::AddExpressData(each.Format, each.Icon, each.FrameNo);
  }
}
