// The place for a service. The floor that can do the work registers it when the program starts; lower floors call
// it through a facade, which answers something empty as long as there is no service:
//
//   struct VqPlatform : BaseClsTemplate<IPlatform> {
//     static bool IsPcPlatform() { return m_imp && m_imp->IsPcPlatform(); }
//   };
#pragma once

#include "base/ref.h"

template <class I>
struct BaseClsTemplate {
  static inline Ptr<I> m_imp;
  // Replaces an earlier service. `imp` must live until the process ends.
  static void RegistImp(Ptr<I> imp) { m_imp = imp; }
};
