#include "toolkit/controls/containers/box.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Box, Container, "")
    .property("direction", &Box::direction, &Box::setDirection)
    .style("horizontalGap", StyleType::Number, 8)
    .style("verticalGap", StyleType::Number, 6)
    .style("horizontalAlign", StyleType::Text, "left")
    .style("verticalAlign", StyleType::Text, "top");
KV_REGISTER(VBox, Box, "").element("mx", "VBox");
KV_REGISTER(HBox, Box, "").element("mx", "HBox");

Box::Box(const QString& direction) : direction_(direction) {
  setLayout(std::make_unique<BoxLayout>(direction != QLatin1String("horizontal")));
}

void Box::setDirection(const QString& direction) {
  assign(direction_, direction, "direction"_n,
         [this] { setLayout(std::make_unique<BoxLayout>(direction_ != QLatin1String("horizontal"))); });
}

}  // namespace sarvik
