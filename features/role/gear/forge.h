// The forge, in which the player works on what he wears: the window, and that piece, which its pages share.
//
// Others open EquipDevelopMainUI by its name, with {page, place of the piece, first page, end of the pages}.
#pragma once

#include <array>

#include "features/role/gear/forge_ui.h"
#include "game/player/items/item_info.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/equip_slot/slot_equip_item.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_window.h"

class CurrencyDisplayBlock;

enum EquipDevelopmentType : int32_t { None, LevelUp, UpQuality, Gem, Awaken, Disassemble, Max };

// What the window tells all its pages.
struct EquipUIComInfo : RefCounted {
  Ref<ItemInfo> m_curShowItemInfo = MakeRef<ItemInfo>();
  int32_t m_curSelectPos = -1;  // the piece's place in the row of slots; below 0: none
};

struct EquipDevelopMainUI : Bound<EquipDevelopMainUI, EquipDevelopMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  bool IsFullScreen() override { return true; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;
  // When the window is open already, only the page changes.
  void Init(int32_t page, int32_t place, int32_t firstPage, int32_t endPage);

 private:
  void AddPages(int32_t first, int32_t end);
  template <class T>
  void AddPage(EquipDevelopmentType page, int32_t name, std::string_view icon);
  void ShowScene(int32_t page);
  void OnSwitchPage(int32_t, int32_t page);

  void Select(int32_t slot);
  void OnClickSlot(Handle<SlotEquipItem> slot);
  void AddSlots();
  void ShowSlots();
  void ShowPiece();
  void ShowRedPoints();
  void ShowGear();
  bool IsSlotRed(const SlotEquipItem& slot);

  void OnHammer(const std::string& what);
  void Hammer();
  void Rest();
  void Spark();

  Ref<SwitchPageMgr> m_pages;
  Ref<EquipUIComInfo> m_shown = MakeRef<EquipUIComInfo>();
  std::vector<Handle<SlotEquipItem>> m_slots;
  int32_t m_page = LevelUp;
  Handle<CurrencyDisplayBlock> m_purse;
  Handle<UIEffectGo> m_hit, m_levelHit, m_qualityHit;
  Handle<GameTimer> m_restTimer, m_sparkTimer;
};

// The window of new extra attributes, which opens by its event alone.
void RegisterReroll();
