#pragma once

#include <QString>

namespace sarvik {

struct DeclaredAxis {
  QString type;  // "CategoryAxis", "LinearAxis", "DateTimeAxis"
  QString name;
  QString creationType;  // "new", "exist"
};

struct DeclaredAxes {
  DeclaredAxis x{}, y{};
  QString radiusName{};
};

// A value or a history that is no point of a building, and says itself on which axes a chart is to show it.
class IDeclaresAxes {
 public:
  virtual ~IDeclaresAxes() = default;

  virtual DeclaredAxes declaredAxes() const = 0;
};

}  // namespace sarvik
