#include "features/farm/decorations/decoration_windows.h"

#include "base/number.h"
#include "config/rows/goods.h"
#include "config/rows/home_decoration.h"
#include "game/farm/home_data_mgr.h"
#include "game/player/current_player.h"
#include "game/tables/home_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/farm/farm_figure.h"
#include "ui/item/gm_grant.h"
#include "ui/item_source/item_ways.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_spine_widget.h"

using Decoration = ResDef::HomeDecorationConfig;

namespace {
// Shows a decoration as a figure on `place`, or as `picture`.
void ShowOn(UIWindowBase& owner, Handle<Node> place, Handle<Image> picture, const Decoration& row) {
  constexpr int32_t kLook = ToInt(ResDef::HomeDecorationFuncType::HOME_DECORATION_FUNC_TYPE_ZHUJUE_FASHION);
  constexpr int32_t kLand = ToInt(HomeDecorationTypeDefine::Land);
  constexpr std::string_view kSecondLevel = "2";
  place->Scale = {row.Scale, row.Scale, row.Scale};
  picture->SetActive(row.ModelPath.empty());
  if (row.ModelPath.empty()) {
    const std::string name = row.Type == kLand ? row.ImageRes + std::string(kSecondLevel) : row.ImageRes;
    return UISpriteHelper::SetSprite(picture, name, true);
  }
  const bool isLook = row.Func.FuncValue == kLook && CurPlayer();
  const std::string path = isLook ? FigureOf(row.ModelPath, ToInt(CurPlayer()->BodyType)) : row.ModelPath;
  const auto figure = owner.CreateWidgetByResPath<UISpineWidget>(path, place);
  if (figure) figure->SetSpineAnimation("idle", true);
}

// A scenery is shown through a window, all other decorations as they are.
template <class T>
void ShowIn(T& owner, const Decoration& row) {
  const bool isScenery = row.Type == ToInt(HomeDecorationTypeDefine::ThemeBg);
  owner.m_goScenery->SetActive(isScenery);
  if (!isScenery) return ShowOn(owner, owner.m_tfPlace, owner.m_imgIcon, row);
  UISpriteHelper::SetSprite(owner.m_imgScenery, row.ImageRes, true);
  owner.m_imgScenery->GetNode()->Scale = {row.Scale, row.Scale, row.Scale};
}

AttrRowData RowOf(const std::optional<AttrDisplayInfo>& info, const std::string& forWhom) {
  return {.Icon = info->iconName, .Name = forWhom + info->attrName, .Value = "+" + info->strVal};
}
List<AttrRowData> GainsOf(const Decoration& row, bool isForAllPlants) {
  List<AttrRowData> gains;
  for (const auto& attr : row.ImpactData) {
    const auto info = AttrHelper::GetAttrDisplayInfo(attr);
    if (attr.DataType != 0 && info) gains.push_back(RowOf(info, ""));
  }
  const auto extra = AttrHelper::GetAttrDisplayInfo(row.ExtraAttr[0]);
  if (isForAllPlants && extra) gains.push_back(RowOf(extra, G::R(texts::kAllPlants)));
  return gains;
}
}  // namespace

// --- the celebration

void HomeDecorationActiveUI::OnCreate() {
  constexpr uint32_t kTitle = 158;
  CreateUIEffect(kTitle, m_tfEffTitle);
}
void HomeDecorationActiveUI::InitUI(const Decoration& decoration) {
  constexpr int32_t kProsperity = 21006046;
  constexpr uint8_t kAllPlants = 3;  // ExtraAttrTarget
  m_goName->SetActive(true);
  m_textName->SetText(decoration.Name);
  ShowIn(*this, decoration);
  List<AttrRowData> gains{{.Icon = "zy_icon_fanrongdu",
                           .Name = G::R(kProsperity),
                           .Value = "+" + std::to_string(decoration.BoomDegree)}};
  for (auto& gain : GainsOf(decoration, decoration.ExtraAttrTarget == kAllPlants))
    gains.push_back(std::move(gain));
  ShowGains(gains);
}

// --- the tips

void DecorationTip::ShowItem(const ItemTipAsk& ask, UIWindow& window) {
  m_textName->SetText(ask.Info->ItemName);
  m_textDesc->SetText(ask.Info->Des);
  CreateWidget<GmGrant>(m_itemGrant, false)->Grants(*ask.Info);
  CreateWidget<ItemWays>(m_itemWays)
      ->ShowWaysTo(static_cast<uint32_t>(ask.Info->ItemId), Delegate<void()>::Of<&UIWindow::Close>(&window));
  const auto goods = ItemTables().GetGoodsConfig(static_cast<uint32_t>(ask.Info->ItemId));
  const auto decoration = goods ? HomeTables().GetDecorationConfig(goods->Func.ArrFuncParam[0]) : nullptr;
  if (decoration) ShowDecoration(*decoration);
}

void DecorationTip::ShowDecoration(const Decoration& decoration) {
  m_goBoomDegree->SetActive(decoration.BoomDegree > 0);
  m_textBoomDegree->SetText("+" + std::to_string(decoration.BoomDegree));
  m_tfPlace->SetPosition(m_tfPlace->Position() + Vec3(0, decoration.TipsOffsetY, 0));
  ShowIn(*this, decoration);
  constexpr uint32_t kOnFloor = 504;
  if (!m_goScenery->ActiveSelf()) CreateUIEffect(kOnFloor, m_tfFloor);
  const auto gains = GainsOf(decoration, decoration.ExtraAttrTarget != 0);
  m_tfAttrs->SetActive(!gains.empty());
  ShowAll(m_attrs, gains, m_tfAttrs, m_itemAttr);
}
