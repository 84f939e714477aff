// What the dialog asks that offers to pay for something: ICommUI.ShowNotEnoughConfirmUI.
#pragma once

#include <string>

#include "base/delegate.h"
#include "base/ref.h"
#include "engine/scene/vectors.h"

class Node;
class UIWindow;
namespace ResDef {
enum class CurrencyType : int32_t;
}

struct NotEnoughConfirmParam : RefCounted {
  std::string m_title;
  std::string m_content;
  Delegate<void()> m_cancelCallback;
  Delegate<void()> m_confirmCallback;
  int32_t m_titleId = 0;   // unless 0, this text in place of m_title
  int32_t m_contenId = 0;  // unless 0, this text in place of m_content
  int32_t m_cost = 0;      // the price on the confirm button, with the picture of its currency
  ResDef::CurrencyType m_currencyType{};
  std::string BtnText;  // in place of the price
  bool CloseWhenClickConfirm = true;
  // Lets the caller put more into the dialog, below a node of it.
  Delegate<void(Handle<UIWindow>, Handle<Node>)> CreateExtraAction;
  Vec2 m_bgSize;  // 0: as the layout says
};
