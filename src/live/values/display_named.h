#pragma once

#include <functional>

#include "live/values/word.h"

namespace sarvik {

// Replaces the tokens of a template, such as "%name%", from left to right. The function gets the whole token
// and the name in it.
QString replaceDisplayTokens(
    const QString& text, const std::function<QString(const QString& token, const QString& name)>& replace);

// The owner's member of that name as text, "null" when it holds nothing. A member with "ormatted" in its name
// may be spelt "ormated". Without such a member the token stays.
QString resolveDisplayToken(const QString& token, const QString& name, const Object& owner);

// Adds the names under which components show an object. One is made from a template when that is assigned and
// then stays as it is, whatever becomes of the members that it was made from. Without a template the default
// one serves, then the object's plain name.
template <class Base>
class DisplayNamed : public Base {
 public:
  using Base::Base;

  virtual QString displayName() const {
    if (!shown_.isNull()) return shown_;
    const QString& usual = defaultAssignedDisplayName();
    return usual.isEmpty() ? plainName() : resolve(usual);
  }
  void setDisplayName(const QString& name) {  // taken as it is, tokens included
    const QString old = displayName();
    if (same(old, name)) return;
    shown_ = assigned_ = name;
    this->announce("displayName"_n, old, name);
  }

  QString assignedDisplayName() const {
    if (!assigned_.isNull()) return assigned_;
    const QString usual = defaultAssignedDisplayName().isEmpty() ? plainName() : defaultAssignedDisplayName();
    return usual.isEmpty() ? QString() : usual;
  }
  bool hasUsualDisplayName() const { return assigned_.isNull(); }  // none was assigned
  void setAssignedDisplayName(const QString& text) {
    if (same(text, assigned_)) return;
    const QString old = shown_;
    assigned_ = text;
    shown_ = resolve(text);
    this->announce("displayName"_n, old, shown_);
  }

  const QString& defaultAssignedDisplayName() const { return usual_; }
  void setDefaultAssignedDisplayName(const QString& text) { usual_ = Word(text); }

  virtual QString displayNameTokenDetector(const QString& token, const QString& name) const {
    return resolveDisplayToken(token, name, *this);
  }

 protected:
  virtual QString plainName() const = 0;

  const QString& givenDisplayName() const { return assigned_; }  // the template, if any
  void resolveDisplayNameAgain(QString text) {
    if (text.isEmpty()) return;
    setAssignedDisplayName({});
    setAssignedDisplayName(text);
  }

 private:
  QString resolve(const QString& text) const {
    return replaceDisplayTokens(text, [this](const QString& token, const QString& name) {
      return displayNameTokenDetector(token, name);
    });
  }

  QString shown_;
  QString assigned_;
  Word usual_;
};

}  // namespace sarvik
