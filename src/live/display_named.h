#pragma once

#include "core/object.h"

namespace sarvik {

// Fills in a template's tokens: "%name%" stands for the owner's member of that name as text, "null" when it
// holds nothing. A member with "ormatted" in its name may be spelt "ormated". A token without a member stays.
QString resolveDisplayName(const QString& text, const Object& owner);
QString resolveDisplayToken(const QString& token, const QString& name, const Object& owner);

// Adds the names under which components show an object. One is made from a template when that is assigned and
// then stays as it is, whatever becomes of the members that it was made from. Without a template the default
// one serves, then the object's plain name.
template <class Base>
class DisplayNamed : public Base {
 public:
  using Base::Base;

  virtual QString displayName() const {
    if (texts_ && !texts_->shown.isNull()) return texts_->shown;
    const QString& usual = defaultAssignedDisplayName();
    return usual.isEmpty() ? plainName() : resolveDisplayName(usual, *this);
  }
  void setDisplayName(const QString& name) {  // taken as it is, tokens included
    const QString old = displayName();
    if (same(old, name)) return;
    texts().shown = texts().assigned = name;
    this->announce("displayName"_n, old, name);
  }

  QString assignedDisplayName() const {
    if (texts_ && !texts_->assigned.isNull()) return texts_->assigned;
    const QString usual = defaultAssignedDisplayName().isEmpty() ? plainName() : defaultAssignedDisplayName();
    return usual.isEmpty() ? QString() : usual;
  }
  void setAssignedDisplayName(const QString& text) {
    if (same(text, givenDisplayName())) return;
    const QString old = texts().shown;
    texts().assigned = text;
    texts().shown = text.isNull() ? QString() : resolveDisplayName(text, *this);
    this->announce("displayName"_n, old, texts().shown);
  }

  const QString& defaultAssignedDisplayName() const {
    static const QString none;
    return texts_ ? texts_->usual : none;
  }
  void setDefaultAssignedDisplayName(const QString& text) { texts().usual = text; }

  QString displayNameTokenDetector(const QString& token, const QString& name) const {
    return resolveDisplayToken(token, name, *this);
  }

 protected:
  virtual QString plainName() const = 0;

  QString givenDisplayName() const { return texts_ ? texts_->assigned : QString(); }  // the template, if any
  void resolveDisplayNameAgain(const QString& text) {
    if (text.isEmpty()) return;
    setAssignedDisplayName({});
    setAssignedDisplayName(text);
  }

 private:
  struct Texts {
    QString shown, assigned, usual;
  };
  Texts& texts() {
    if (!texts_) texts_ = std::make_unique<Texts>();
    return *texts_;
  }
  std::unique_ptr<Texts> texts_;
};

}  // namespace sarvik
