// A dropdown that tells when its list opens and closes.
#pragma once

#include "engine/ui/dropdown.h"

class QexDropdown : public Dropdown {
 public:
  Delegate<void()> ClickAction;
  bool IsShowDrop = false;

 protected:
  void OnListChange() override {
    IsShowDrop = !IsShowDrop;
    ClickAction();
  }
};
