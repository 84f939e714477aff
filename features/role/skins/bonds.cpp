// The window of bonds between skins.
#include <tuple>

#include "base/format.h"
#include "config/rows/fashion.h"
#include "features/role/skins/bonds_ui.h"
#include "features/role/skins/star_windows.h"
#include "game/event/IFashionUI.h"
#include "game/player/current_player.h"
#include "game/player/skins/fashion_net_mgr.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/attr/attr_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/window_classes.h"

namespace {
using BondRow = Ptr<const ResDef::FashionYuanfenConfig>;
using ResDef::CurrencyType;

Color ColorOf(bool isEnough) { return isEnough ? House::Enough : House::Missing; }

// A bond as the player has it: its present row, that of its next level, and how far the player's skins have come.
struct Bond {
  // A snapshot of one moment: nothing updates it later, so callers build a new one whenever they
  // draw or act. It needs a current player, because Skins() goes through CurPlayer() without a
  // check.
  explicit Bond(uint32_t id) : Id(id) {
    const uint32_t level = Skins().GetFashionYuanFenLv(static_cast<int32_t>(id));
    Now = ItemTables().GetFashionYuanfenConfig(id, level);
    // For a bond at level 2 this looks up the row of level 3; when the table has none, Next stays
    // empty.
    Next = ItemTables().GetFashionYuanfenConfig(id, level + 1);
    if (!Wanted()) return;
    for (const ResDef::FashionYuanfenDemandInfo& demand : Wanted()->UpNeedDemand) {
      Ref<FashionInfo> skin = demand.FashionID != 0 ? Skins().GetFashionInfoByID(demand.FashionID) : nullptr;
      // Demands with id 0 or with a skin that isn't found are passed over and don't count in
      // Demanded.
      if (!skin) continue;
      ++Demanded;
      // Stars are added whether or not the skin is active; only Active and HasSkins look at that.
      Stars += skin->FashionStar();
      Active += skin->IsActive() ? 1 : 0;
      // Starts as true, and a single failing skin turns it false for good. It is stricter than
      // Active: an active skin of 2 stars where 3 are demanded counts in Active, yet makes
      // HasSkins false.
      HasSkins = HasSkins && skin->IsActive() && skin->FashionStar() >= demand.FashionLevel;
    }
  }
  static const PlayerFashionData& Skins() { return *CurPlayer()->FashionData; }
  // The row whose demands and price apply: the next level's, or at the highest level the present
  // one. It is empty when the bond has neither, and HasStars and HasMoney use it unchecked.
  BondRow Wanted() const { return Next ? Next : Now; }
  bool HasStars() const { return Stars >= Wanted()->MaxStarNum; }
  bool HasMoney() const {
    return CurPlayer()->GetMoney(static_cast<CurrencyType>(Wanted()->UpLvNeedCurrencyId)) >=
           static_cast<uint32_t>(Wanted()->UpLvNeedCurrencyNum);
  }
  // Next comes first: once it exists, Wanted() has a row, which HasStars and HasMoney need.
  bool CanRise() const { return Next && HasSkins && HasStars() && HasMoney(); }

  uint32_t Id;
  BondRow Now, Next;  // none: the bond has no level yet, or the highest
  uint32_t Stars = 0;
  int32_t Demanded = 0, Active = 0;
  bool HasSkins = true;
};

// --- a bond

struct FashionYuanFenAttr : Bound<FashionYuanFenAttr, FashionYuanFenAttrView, UIWindowWidget> {};

// A row keeps only the id of its bond. Drawing and clicking each build their own Bond, so the
// button acts on the player's present state and not on what was drawn earlier.
struct FashionYuanFenListItem
    : Bound<FashionYuanFenListItem, FashionYuanFenListItemView, UILoopItemWidget<FashionYuanFenListItem>> {
  void InitItem(uint32_t id) {
    constexpr int32_t kLevel = 21007045, kName = 21007046, kActivate = 21007050, kUp = 21007051;
    const Bond bond(id);
    m_id = id;
    if (!bond.Wanted()) return;
    m_textName->SetText(G::R(kName, bond.Wanted()->Name, bond.Now ? G::R(kLevel, bond.Now->YuanfenLevel) : ""));
    m_textStar->SetText(Progress(bond));
    // A bond without a level yet shows what its first one would give. Wanted() was not empty, so
    // one of the two rows is there.
    ShowAttributes(bond.Now ? *bond.Now : *bond.Next);
    ShowSkins(*bond.Wanted());
    ShowPrice(bond);
    m_goUpLv->SetActive(static_cast<bool>(bond.Next));
    m_tfRedPoint->SetActive(bond.CanRise());
    // The button only looks grey. A click still reaches OnClickUpLvBtn, which can then tell what
    // is lacking.
    UICommonCfg::SetBtnGrayFormat(m_btnUpLv->GetNode(), !bond.CanRise(), CommonButtonColor::ORANGE);
    m_textUpLv->SetText(G::R(bond.Now ? kUp : kActivate));
  }
  // When skins are missing, the player reads which.
  void OnClickUpLvBtn() {
    if (!CurPlayer()) return;
    const Bond bond(m_id);
    if (bond.CanRise()) return FashionNetMgr::Instance().UpFashionYuanfenLevelReq(m_id);
    // The conditions are tried in the order skins, stars, money, and the first that fits gives the
    // tip, so a click shows at most one.
    if (bond.Active < bond.Demanded && bond.Wanted()->IsActive != 0) return ShowTip(21007042);
    if (!bond.HasStars()) return ShowTip(21007043);
    if (!bond.HasMoney()) ShowTip(21007044);
  }

 private:
  static std::string Progress(const Bond& bond) {
    constexpr int32_t kSkins = 21007047, kStars = 21007048, kHighest = 21007049;
    // Before the first level the active skins are counted: 2 of 3 is drawn in the colour for
    // missing, 3 of 3 in the one for enough. Later levels count stars instead, and the highest has
    // nothing left to count.
    if (!bond.Now) {
      return G::R(kSkins, Colored(ColorOf(bond.Active >= bond.Demanded), bond.Active), bond.Demanded);
    }
    if (!bond.Next) return G::R(kHighest);
    return G::R(kStars, Colored(ColorOf(bond.HasStars()), bond.Stars), bond.Next->MaxStarNum);
  }
  static std::string TextOf(const ResDef::ResAttrImpactData& attr) {
    constexpr int32_t kNameAndValue = 21007052;
    auto row = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attr.DataType);
    const std::string value =
        AttrHelper::GetAttrValString(static_cast<ActorAttrDataType>(attr.DataType), attr.Value,
                                     static_cast<ActorAttrAddType>(attr.AddType), "{0:0.###}");
    // An attribute without a row or value gives an empty text, which still takes its place in the
    // list.
    return row && !value.empty() ? G::R(kNameAndValue, row->AttrShowName, value) : "";
  }
  void ShowAttributes(const ResDef::FashionYuanfenConfig& row) {
    constexpr size_t kMost = 3;
    std::vector<std::string> texts;
    for (const ResDef::ResAttrImpactData& attr : row.ImpactData) {
      // Entries of type 0 are skipped and don't use up the limit of three.
      if (attr.DataType != 0 && texts.size() < kMost) texts.push_back(TextOf(attr));
    }
    texts.push_back(row.ExtraAttrDesc);
    // Each widget holds two texts, so the number is rounded up: 4 texts need (4 + 1) / 2 = 2
    // widgets, 3 also need 2, and 1 needs 1.
    AdjustIconNum(m_attrs, static_cast<int32_t>(texts.size() + 1) / 2, m_rectAttrGroup, m_itemAttr);
    // Pads an odd number with an empty text, 3 to 4 for instance, so that index 2 * i + 1 below
    // exists for the last widget.
    texts.resize(2 * m_attrs.size());
    for (size_t i = 0; i < m_attrs.size(); ++i) {
      m_attrs[i]->m_textAttr1->SetText(texts[2 * i]);
      m_attrs[i]->m_textAttr2->SetText(texts[2 * i + 1]);
    }
  }
  void ShowSkins(const ResDef::FashionYuanfenConfig& row) {
    AdjustIconNum(m_skins, row.UpNeedDemand.Count(), m_tfFashionNode, m_itemFashion);
    for (size_t i = 0; i < m_skins.size(); ++i) {
      const uint32_t id = row.UpNeedDemand[i].FashionID;
      // The widgets match the demands by index, so an unused demand hides its widget instead of
      // being left out.
      m_skins[i]->Show(id != 0);
      if (id == 0) continue;
      m_skins[i]->InitItem(Bond::Skins().GetFashionInfoByID(id));
      m_skins[i]->ShowOwned();
    }
  }
  void ShowPrice(const Bond& bond) {
    // Without a next level, or when that level costs nothing, neither icon nor amount is shown.
    const bool costs = bond.Next && bond.Next->UpLvNeedCurrencyNum > 0;
    m_imgUpLvCurrent->SetActive(costs);
    m_textNeedCurrent->SetActive(costs);
    if (!costs) return;
    UISpriteHelper::SetSprite(m_imgUpLvCurrent, UICommonCfg::GetCurrencyIconName(
                                                    static_cast<CurrencyType>(bond.Next->UpLvNeedCurrencyId)));
    m_textNeedCurrent->SetText(Colored(ColorOf(bond.HasMoney()), Format("x{0}", bond.Next->UpLvNeedCurrencyNum)));
  }

  uint32_t m_id = 0;
  std::vector<Handle<FashionYuanFenAttr>> m_attrs;
  std::vector<Handle<FashionItem>> m_skins;
};

// Bonds whose skins are there come first; those at the highest level last.
List<uint32_t> BondsInOrder() {
  // Tuples are compared from left to right and false sorts before true, so both flags are stored
  // negated. {false, false, 5, 12} comes before {true, false, 1, 3}, and that before {true, true,
  // 0, 7}. The id at the end settles equal SortIDs.
  std::vector<std::tuple<bool, bool, uint32_t, uint32_t>> ranked;
  for (uint32_t id : ItemTables().GetYuanFenIDList()) {
    BondRow next = Bond(id).Next;
    ranked.push_back({!Bond::Skins().CheckYuanFenElemRed(id), !next, next ? next->SortID : 0, id});
  }
  std::sort(ranked.begin(), ranked.end());
  List<uint32_t> ids;
  for (const auto& each : ranked) ids.push_back(std::get<3>(each));
  return ids;
}
}  // namespace

struct FashionYuanFenUI : Bound<FashionYuanFenUI, FashionYuanFenUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    m_list = CreateWidget<UILoopListViewWidget<FashionYuanFenListItem>>(m_scrollBonds->GetNode());
  }
  void RegisterEvent() override {
    RefreshOn<&FashionYuanFenUI::Refresh>(IFashionUI_Event::UpdateFashionYuanFenData,
                                          IFashionUI_Event::UpdateFashionData);
    // Money decides colours, red points and the grey of the buttons, so a change of it redraws the
    // list too.
    RefreshOnMoney<&FashionYuanFenUI::Refresh>();
    RefreshSoon<&FashionYuanFenUI::Refresh>();
  }

 private:
  void Refresh() {
    // This check also covers the rows and BondsInOrder, which use the current player without
    // asking.
    if (!CurPlayer()) return;
    const PlayerFashionData& skins = *CurPlayer()->FashionData;
    m_list->ShowAll(BondsInOrder(), &FashionYuanFenListItem::InitItem);
    m_textYuanFenCnt->SetText(Format("{0}", skins.GetFashionYuanFenScore()));
    m_textFightVal->SetText(TextConfigMgr::GetThousandFormatStr(skins.GetYuanFenFightVal()));
  }

  Handle<UILoopListViewWidget<FashionYuanFenListItem>> m_list;
};

// The window type is a detail of this file; InGame_skins in fashion_window.cpp reaches it only
// through this function.
void RegisterBonds() { RegisterWindows<FashionYuanFenUI>(); }
