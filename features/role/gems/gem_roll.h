// A gem becomes another one of its quality.
#pragma once

#include "core/service/msg_result.h"
#include "features/role/gems/gem_info.h"
#include "ui/item/cost_item.h"

namespace net {
struct CSGemRollRes;
}

struct BaoshiXiLianUI : Bound<BaoshiXiLianUI, BaoshiXiLianUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  // `type`: the piece of gear that the gem is for; `order`: its place on the page in use, or 0.
  void Init(uint32_t itemId, int32_t type, int32_t order);
  void OnClickSureBtn();

 private:
  void RefreshUI();
  void GemRoll(Ref<net::CSGemRollRes> reply);
  void OnAnswer(CSMsgResult result);
  void OnClickGem(Handle<GemItem>);

  uint32_t m_itemId = 0;
  int32_t m_type = 0;
  int32_t m_orderId = 0;
  bool m_EnoughCost = false;
  bool m_rolling = false;  // the server hasn't answered yet
  Handle<GemItem> m_gemItem;
  Handle<CostItem> m_costItem;
};
