// Calls the Android side of the program, by the names of its classes and methods. The Android build registers the
// bridge. Without it, as on a desktop, every call answers its fallback.
#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

#include "core/singleton/base_cls_template.h"

struct JavaObject {
  int64_t Id = 0;  // 0: no object
  explicit operator bool() const { return Id != 0; }
};
using JavaValue = std::variant<std::monostate, bool, int32_t, int64_t, float, std::string, JavaObject>;
using JavaArguments = std::vector<JavaValue>;

class IJavaBridge {
 public:
  virtual ~IJavaBridge() = default;
  virtual JavaObject FindClass(const std::string& name) = 0;
  virtual JavaObject Activity() = 0;
  // `target` may be a class, for static methods. Both raise a GameError when the method is missing or fails.
  virtual JavaObject CallForObject(JavaObject target, const std::string& method) = 0;
  virtual JavaValue Call(JavaObject target, const std::string& method, const JavaArguments& arguments) = 0;
  virtual void SetFlag(JavaObject target, const std::string& field, bool value) = 0;
  // Asked first, because some builds of the maker's library lack methods.
  virtual bool HasMethod(JavaObject target, const std::string& method) = 0;
};

struct Java : BaseClsTemplate<IJavaBridge> {
  // These answer no object when anything fails, and say so in the log.
  static JavaObject Class(const std::string& name);
  static JavaObject Activity();
  static JavaObject Object(JavaObject target, const std::string& method);
  static JavaValue Call(JavaObject target, const std::string& method, const JavaArguments& arguments);
  static void SetFlag(JavaObject target, const std::string& field, bool value);
  static bool HasMethod(JavaObject target, const std::string& method);

  // Answers `otherwise` when the call fails, or when its result is of another type.
  template <class T>
  static T Ask(JavaObject target, const std::string& method, T otherwise, const JavaArguments& arguments = {}) {
    JavaValue answer = Call(target, method, arguments);
    const T* value = std::get_if<T>(&answer);
    return value ? *value : otherwise;
  }
};
