/*
 * Passes each call on to the registered bridge through Try, which turns a missing bridge or a
 * GameError into an empty result. An empty target is answered without asking the bridge. So calls
 * can be chained without checks between them: if the activity isn't found, the objects and answers
 * derived from it are empty too.
 */
#include "client/android/java_bridge.h"

#include "core/log/b_logger.h"

namespace {
// T() is the empty result: an object with Id 0, a value that holds nothing, or false. Exceptions
// other than GameError pass through.
template <class T, class F>
T Try(const std::string& what, F call) {
  try {
    return Java::m_imp ? call() : T();
  } catch (const GameError& error) {
    BLogger::Warning("call qexlib {0} failed: {1}", what, error.what());
    return T();
  }
}
}  // namespace

JavaObject Java::Class(const std::string& name) {
  return Try<JavaObject>(name, [&] { return m_imp->FindClass(name); });
}
JavaObject Java::Activity() {
  return Try<JavaObject>("activity", [] { return m_imp->Activity(); });
}
JavaObject Java::Object(JavaObject target, const std::string& method) {
  return Try<JavaObject>(method, [&] { return target ? m_imp->CallForObject(target, method) : JavaObject(); });
}
JavaValue Java::Call(JavaObject target, const std::string& method, const JavaArguments& arguments) {
  return Try<JavaValue>(method, [&] { return target ? m_imp->Call(target, method, arguments) : JavaValue(); });
}
bool Java::HasMethod(JavaObject target, const std::string& method) {
  return Try<bool>(method, [&] { return target && m_imp->HasMethod(target, method); });
}
void Java::SetFlag(JavaObject target, const std::string& field, bool value) {
  // The bool is there because Try has to return something; nobody reads it.
  Try<bool>(field, [&] {
    if (target) m_imp->SetFlag(target, field, value);
    return true;
  });
}
