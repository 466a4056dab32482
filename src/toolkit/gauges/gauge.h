#pragma once

#include "toolkit/gauges/label_element.h"
#include "toolkit/gauges/scale_renderer.h"
#include "toolkit/gauges/track_renderer.h"

namespace sarvik {

// An instrument: a scale and the elements that show it, from back to front: background elements, track, scale
// renderer, value renderers, foreground elements, value label. All that lies behind the value renderers is
// painted once and kept as a picture.
//
// Angles are degrees, counter-clockwise from three o'clock.
class Gauge : public Component {
  KV_OBJECT(Gauge)
  KV_MEMBER_THEN(Ref<List>, backgroundElements, setBackgroundElements, invalidateElements)
  KV_MEMBER_THEN(Ref<List>, foregroundElements, setForegroundElements, invalidateElements)

 public:
  using Elements = std::vector<Ref<GaugeElement>>;

  Gauge();

  GaugeScale* scale() const { return scale_; }
  virtual void setScale(const Ref<GaugeScale>& scale);
  TrackRenderer* track() const { return track_; }
  virtual void setTrack(const Ref<TrackRenderer>& track);
  ScaleRenderer* scaleRenderer() const { return scaleRenderer_; }
  virtual void setScaleRenderer(const Ref<ScaleRenderer>& renderer);
  LabelElement* valueLabel() const { return valueLabel_; }

  const Elements& elements() const { return elements_; }  // as of the last commit
  Ref<List> elementList() const;
  bool isVertical() const { return isVertical_; }  // of a straight scale
  double getRadius() const;                        // the shorter side, for texts beside a straight scale
  // Whether the class made this part itself. Documents store only the parts that they gave.
  bool isOwnPart(const Object* part) const;

  void invalidateElements();

 protected:
  template <class T>
  Ref<T> ownPart(Ref<T> part) {
    ownParts_.emplace_back(part.get());
    return part;
  }
  Ref<List> ownList(std::vector<Value> parts) { return ownPart(make<List>(std::move(parts))); }
  void setValueLabel(const Ref<LabelElement>& label);
  void setAspectRatio(double ratio);  // of the element area; NaN: all that lies inside the paddings
  void setVertical(bool vertical);
  bool showsTrack() const { return flag("showTrack"_n, true); }

  virtual Elements valueElements() const { return {}; }
  void commitElements();            // builds the list anew when it was invalidated
  virtual void layoutElements() {}  // after each time
  virtual void placeElements(QSizeF area);

  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

 private:
  void validateElements();
  void show(Elements elements, size_t stillCount);
  void scaleChanged();
  QRectF elementArea(QSizeF size) const;

  Ref<GaugeScale> scale_;
  Ref<TrackRenderer> track_;
  Ref<ScaleRenderer> scaleRenderer_;
  Ref<LabelElement> valueLabel_;
  Elements elements_;
  Ref<Component> stillLayer_ = make<Component>();
  Ref<Component> movingLayer_ = make<Component>();
  std::vector<WeakRef<Object>> ownParts_;
  double aspectRatio_ = 1;
  bool isVertical_ = false;
  bool elementsAreStale_ = true;
};

// Adds the style "skinColor" of the gauge to every pixel of one of its parts.
void tintBySkinColor(Node& part, const IStyleClient& gauge);

}  // namespace sarvik
