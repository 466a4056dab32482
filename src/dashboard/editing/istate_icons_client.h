#pragma once

#include <QImage>
#include <vector>

namespace sarvik {

class ClassInfo;
class Node;

// One icon of the bar that the editor shows beside a component.
struct StateIconInfo {
  QString tag;
  int clickCommand = 0;  // the `button` of "editor_feedbackButtonClick"
  QImage icon;
  int rollOverCommand = 0;
  QString tooltip;
};

// A component with such a bar. The icons last as long as the program.
class IStateIconsClient {
 public:
  using Icons = std::vector<const StateIconInfo*>;

  static const ClassInfo& staticClass();
  virtual ~IStateIconsClient() = default;

  virtual Icons getSmartIcons() = 0;
  virtual Icons getStateIcons() { return {}; }
};

// For a component that was made from this widget of the palette: whether the widget is one of a group, and on
// which sides others can be linked to it. Empty without a palette.
IStateIconsClient::Icons smartIcons(const Node& component, const QString& widgetUid);

}  // namespace sarvik
