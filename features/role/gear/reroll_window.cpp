// The new extra attributes that a piece may have, beside those that it has: the player takes or drops them.
#include "config/rows/equip.h"
#include "features/role/gear/forge.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "proto/item.h"
#include "ui/attr/attr_items.h"
#include "ui/window/ui_sys.h"
#include "ui/window/way_out.h"
#include "ui/window/window_classes.h"

// The window's cross drops the new attributes; a tap beside the window leaves them for later.
struct EquipXiLianUI : Bound<EquipXiLianUI, EquipXiLianUIView, UIWindow>, ShadeOnlyCloses {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }

  // The piece's data may come after the server's answer, so the window listens for both.
  void RegisterEvent() override {
    AddUIEvent<&EquipXiLianUI::ShowPiece>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
    AddUIEvent<&EquipXiLianUI::ShowPiece>(IActorLogicEvent_Event::OnMainPlayerEquipChange);
  }
  // The piece is looked up once and kept. Later events redraw from this same object, so they show
  // new values only if the object itself has been updated.
  void Init(uint32_t gid) {
    m_piece = CurPlayer() ? CurPlayer()->EquipData->GetItemDataByGID(gid, true) : nullptr;
    m_piece ? ShowPiece() : Close();
  }
  void ShowPiece() {
    // The two events call this as well as Init, so it can't take for granted that a piece was
    // found.
    if (!m_piece) return;
    const auto make = m_piece->GetEquipPrefixParamConfig();
    // The config holds only what is added to the whole: 0.25 gives a factor of 1.25, so a value of
    // 40 is shown as 50. Without a config the values stay as they are.
    ShowAttr(m_piece->ExtraAttrData(), m_piece->ExtraXiLianAttrData(), make ? make->AttachAttrParam + 1 : 1);
  }
  // The server's answer closes the window.
  void OnClickOkBtn() { Decide(true); }
  void OnClickContinueBtn() { Decide(false); }
  void OnClickCloseBtn() { Decide(false); }

 private:
  // Only sends the decision, true to take and false to drop. Nothing changes here; the window goes
  // when the CloseXiLianUI event comes.
  void Decide(bool agree) { EquipNetMgr::Instance().EquipDealXiLianReq(m_piece->ItemGID(), agree); }

  void ShowAttr(const Ref<net::CSExtraAttrData>& before, const Ref<net::CSExtraAttrData>& after, float factor) {
    // With one of the lists still absent the rows stay as they were, and the next event tries
    // again.
    if (!before || !after) return;
    // Old and new values go through the same factor, so a row compares like with like.
    auto info = [&](const net::CSExtraAttrEntry& extra) {
      return AttrHelper::GetAttrDisplayInfo(static_cast<ActorAttrDataType>(extra.AttrID), extra.AttrValue * factor,
                                            static_cast<ActorAttrAddType>(extra.AddType));
    };
    // Each row pairs an old attribute with the new one at the same index, so the shorter list sets
    // the number: 3 old and 2 new ones make 2 rows.
    AdjustIconNum(m_rows, std::min(before->ExtraAttrCount, after->ExtraAttrCount), m_tfAttrProRoot,
                  m_itemCompareAttrItem);
    for (size_t i = 0; i < m_rows.size(); ++i)
      m_rows[i]->InitItem(info(*before->ExtraAttrList[i]), info(*after->ExtraAttrList[i]), false);
  }

  Ref<ItemInfo> m_piece;
  std::vector<Handle<CommonCompareAttrItem>> m_rows;
};

// Turns the two game events into opening and closing the window, so their senders needn't know its
// class.
struct EquipUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&EquipUIController::ShowXiLianUI>(IEquipUI_Event::ShowXiLianUI, this);
    GameEvent::AddListener<&EquipUIController::CloseXiLianUI>(IEquipUI_Event::CloseXiLianUI, this);
  }
  void ShowXiLianUI(uint32_t gid) {
    UISys::Mgr().ShowWindowAsync<EquipXiLianUI>([&](Handle<EquipXiLianUI> window) { window->Init(gid); });
  }
  void CloseXiLianUI() { UISys::Mgr().CloseWindow<EquipXiLianUI>(); }
};

void RegisterReroll() {
  AddController<EquipUIController>();
  RegisterWindows<EquipXiLianUI>();
}
