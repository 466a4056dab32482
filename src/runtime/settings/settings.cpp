#include "runtime/settings/settings.h"

#include "runtime/settings/icons.h"
#include "toolkit/controls/progress/marker_animation.h"

namespace sarvik {

namespace {

Xml* addNode(Xml& parent, const QString& name, const QString& ord, const QString& icon) {
  Xml* node = parent.add(QStringLiteral("node"));
  node->setAttribute("name", name)
      .setAttribute("ord", ord)
      .setAttribute("icon", "module://icons/x16/" + icon);
  return node;
}

Ref<Xml> makeDefaultNavFile() {
  auto file = make<Xml>("nav");
  file->setAttribute("version", "1.0");
  Xml* home = addNode(*file, "Home", "sarvik:", "home.png");
  Xml* help = addNode(*home, "Help", "", "questionMark.png");
  const QString videos = SarvikSettings::makerAddress + "/sarvik/help/videos/";
  addNode(*help, "Getting Started", videos + "gettingStarted.html", "animate.png")
      ->setAttribute("default", "true");
  addNode(*help, "Sarvik Video Tutorials", videos, "animate.png");
  return file;
}

}  // namespace

Value& SarvikSettings::icon() {
  static auto& icon = *new Value(iconFactory(Picture::Sarvik, 16));
  return icon;
}

const ClassInfo* SarvikSettings::loadingAnimationClass = &SmallMarkerAnimation::staticClass();
const ClassInfo* SarvikSettings::loadingProgressAnimationClass = &SmallMarkerAnimation::staticClass();
const ClassInfo* SarvikSettings::loadingProgressAnimationClassUIPriority =
    &SmallMarkerAnimation::staticClass();

Ref<Xml>& SarvikSettings::defaultNavFile() {
  static auto& file = *new Ref<Xml>(makeDefaultNavFile());
  return file;
}

}  // namespace sarvik
