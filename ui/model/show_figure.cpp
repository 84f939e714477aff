/*
 * Places the caller's figure and sets its model on each call, while a scale or order of 0 keeps
 * what was set earlier.
 */
#include "ui/model/show_figure.h"

void ShowFigure(UIWindowBase& owner, Handle<UIActorWidget>& figure, Handle<Node> place, const Figure& shown) {
  if (!figure) figure = owner.CreateWidgetByType<UIActorWidget>(place);
  if (shown.Scale > 0) figure->m_go->Scale = {shown.Scale, shown.Scale, shown.Scale};
  figure->m_go->SetPosition({shown.At.x, shown.At.y, 0});
  if (shown.Order > 0) figure->SetSortingOrder(shown.Order);
  figure->UpdateModel(shown.Model);
}
