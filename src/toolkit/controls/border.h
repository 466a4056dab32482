#pragma once

#include "toolkit/controls/skin.h"
#include "toolkit/controls/styled_node.h"

namespace sarvik {

// How wide the line of a frame is by the styles borderStyle ("none" or any other) and borderThickness.
double frameThickness(const IStyleClient& styles);
// A background within a line, by those and backgroundColor, backgroundAlpha, borderColor, borderAlpha,
// cornerRadius. What has no backgroundColor is open.
void drawFrame(Drawing& drawing, const QRectF& area, const IStyleClient& styles);

// What lies under the content of a container: shadow, background, background image and frame, by the
// container's styles. A container takes the class that its style "borderSkin" names, as soon as there is
// something to draw.
class Border : public Skin {
  KV_OBJECT(Border)

 public:
  Border();
  static bool isWanted(const IStyleClient& styles);
  virtual Edges metrics() const;  // what the frame takes from the content
  bool containsPoint(QPointF local) const override;

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  virtual void drawGround(const QRectF& area);

 private:
  void placeImage(const QRectF& area);

  StyledNode image_{Layer::Above};
};

}  // namespace sarvik
