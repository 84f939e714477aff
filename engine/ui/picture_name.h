// A picture that is named by a layout or by code, and looked up when it is first drawn.
#pragma once

#include <string>

#include "engine/pictures/picture.h"
#include "engine/scene/field_text.h"

class PictureName {
 public:
  PictureName() = default;
  PictureName(std::string_view name) : m_name(name) {}
  // A picture without a name: from a file of the player or from the network.
  PictureName(Ref<Picture> picture) : m_own(std::move(picture)), m_found(m_own ? m_own.Get() : nullptr) {}

  const std::string& Name() const { return m_name; }
  explicit operator bool() const { return m_found || !m_name.empty(); }
  // Null when no picture is set.
  const Picture* Get() const {
    if (!m_found && !m_name.empty()) m_found = &Pictures::Find(m_name);
    return m_found;
  }

 private:
  std::string m_name;
  Ref<Picture> m_own;
  mutable const Picture* m_found = nullptr;
};

inline void ReadField(std::string_view text, const NodeNames&, PictureName& value) { value = PictureName(text); }
