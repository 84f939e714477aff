// A value that tells its listener whenever it is set, also to what it was.
#pragma once

#include "base/delegate.h"

namespace MiniGame_10 {

template <class T>
class BindableProperty {
 public:
  using Listener = Delegate<void(T)>;

  explicit BindableProperty(T value = {}) : mValue(value) {}
  T Value() const { return mValue; }
  void Set(T value) {
    mValue = value;
    m_onValueChanged(value);
  }

  // Takes the place of the listener before; the new one hears the present value at once.
  void Register(Listener listener) {
    m_onValueChanged = std::move(listener);
    m_onValueChanged(mValue);
  }
  void CleanAllRegister() { m_onValueChanged = {}; }

 private:
  T mValue;
  Listener m_onValueChanged;
};

}  // namespace MiniGame_10
