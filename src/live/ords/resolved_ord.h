#pragma once

#include <QString>
#include <memory>

namespace sarvik {

// An ord as it is stored, and as servers take it. Most are stored in full, and then there is only one text.
class ResolvedOrd {
 public:
  void set(const QString& stored, const QString& absolute) {
    absolute_ = absolute == stored ? nullptr : std::make_unique<QString>(absolute);
    stored_ = stored;
  }
  const QString& stored() const { return stored_; }
  const QString& absolute() const { return absolute_ ? *absolute_ : stored_; }
  bool isRelative() const { return absolute_ != nullptr; }

 private:
  QString stored_;
  std::unique_ptr<QString> absolute_;
};

}  // namespace sarvik
