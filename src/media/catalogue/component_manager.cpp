/*
 * Turns the address of a widget file into an instance of a built-in class. The address is cut down
 * to the bare file name, the catalogue gives the symbol for that name, and the class registry
 * gives the class for that symbol. The catalogue is filled once, on first use, and only read
 * afterwards. A name without an entry and an entry without a class both end in null and a log
 * line.
 */
#include "media/catalogue/component_manager.h"

#include <QDebug>
#include <QSet>

#include "core/class_info.h"

namespace sarvik {

namespace {

// The class of each of these is its name with "Symbol" behind it.
constexpr const char* plainWidgetNames[] = {"chartTest",
                                            "Alarms",
                                            "ArrowWidget",
                                            "barVeritcalWidget1",
                                            "BeakerWidget",
                                            "CurveSpectrum",
                                            "horizontalBarWidget",
                                            "horizontalTabletWidget",
                                            "tabletWidget",
                                            "tabletWidgetGreen",
                                            "tabletWidgetYellow",
                                            "slider",
                                            "csv",
                                            "page",
                                            "rollup2",
                                            "searchHostWS",
                                            "fire",
                                            "fnNumber",
                                            "BlackOnyxGauge1",
                                            "blockIndicator",
                                            "FuturisticGauge1",
                                            "FuturisticGauge2",
                                            "FuturisticGaugeClass1",
                                            "HighTechGauge",
                                            "prettyGauge1",
                                            "prettyGauge2",
                                            "prettyGauge4",
                                            "roundGauge1",
                                            "SmallCircularGauge",
                                            "WhitePearl2Track",
                                            "WhitePearlGauge1",
                                            "WhitePearlSemiGauge",
                                            "ball1",
                                            "spinning_globe",
                                            "caseWidget",
                                            "DateFormatter",
                                            "IfBlock",
                                            "Math",
                                            "MathExpression",
                                            "Timer",
                                            "Sound",
                                            "buttons",
                                            "dmDVR",
                                            "MJPG",
                                            "analog_clock",
                                            "ExecNavWheel",
                                            "ReflectionEffect",
                                            "smallCalendar",
                                            "dcRack1copy",
                                            "dcRack1",
                                            "pmm_breaker",
                                            "sfTolvane",
                                            "sfTolvaneMetaTest",
                                            "sfTolvaneTest",
                                            "SuperToolTip",
                                            "SuperToolTip_alt",
                                            "WeatherWidget1",
                                            "test",
                                            "web2"};

// Names whose class does not follow the "Symbol" rule. Several names may share one class, as
// blackSlider does with the plain name slider, and a symbol may carry its package, as that of
// Pivot does.
constexpr std::pair<const char*, const char*> otherWidgets[] = {
    {"ipCameraMJPEG", "mjpegCameraSymbol"},
    {"Web2Button", "web2ButtonSymbol"},
    {"Webcam", "WebCam"},
    {"analog_clock_mx_tween2", "analog_clock_v3Symbol"},
    {"QRReader", "QRReader"},
    {"MapModule", "SimpleMapComponent"},
    {"MapModule_kvm", "SimpleMapComponent"},
    {"DataFilter", "DataFilter"},
    {"XmlLoader", "XmlLoader"},
    {"GroupbyComponent", "GroupbyComponent"},
    {"GroupbyModule_kvm", "GroupbyComponent"},
    {"JsonLoader", "JsonLoader"},
    {"blackSlider", "sliderSymbol"},
    {"rollup", "RollupComponent"},
    {"TableGenerator", "TableGenerator"},
    {"TableOperations", "TableOperationsComponent"},
    {"TableOperations_kvm", "TableOperationsComponent"},
    {"ImageCache_kvm", "ImageCacheComponent"},
    {"Pivot", "com.tolvane.sarvik.utilities::Pivot"}};

// Prints each different line once, so that an address asked for again and again does not flood the
// log.
void logOnce(const QString& line) {
  constexpr int mostLines = 1000;
  static QSet<QString> logged;
  // The limit keeps the set from growing without end: after 1000 different lines a new one is
  // neither stored nor printed.
  if (logged.contains(line) || logged.size() >= mostLines) return;
  logged.insert(line);
  qDebug().noquote() << line;
}

}  // namespace

bool isWidgetFile(const QString& url) {
  // The search starts at 1, so at least one character must stand before the extension: "a.WMOD"
  // passes and ".wmod" alone does not. The extension need not be at the end, so an address with a
  // query behind it passes too.
  return url.indexOf(u".wmod", 1, Qt::CaseInsensitive) > 0;
}

QString widgetNameOf(const QString& url) {
  // Takes what follows the last slash, then the last colon, then stops at the first dot. The colon
  // step serves addresses without a folder: "file:Timer.wmod" gives "Timer". A bare name comes
  // through unchanged, and an empty address gives an empty name.
  return url.section(u'/', -1).section(u':', -1).section(u'.', 0, 0);
}

const ComponentManager& ComponentManager::instance() {
  // Built by the first call; the language makes sure that this happens once even if threads meet
  // here.
  static const ComponentManager manager;
  return manager;
}

ComponentManager::ComponentManager() {
  // The names are keys and are matched letter for letter, case included, though isWidgetFile
  // ignores case. Changing a spelling in the lists would cut the files of that name off from their
  // class, and for a plain name would also change the symbol looked up.
  for (const char* name : plainWidgetNames) symbols_.insert(name, name + QStringLiteral("Symbol"));
  // An insert replaces an earlier entry of the same name, so a name put in both lists would take
  // its symbol from this one.
  for (const auto& [name, symbol] : otherWidgets) symbols_.insert(name, symbol);
}

// Looks only at the catalogue. An entry is no promise that the class exists; getComponentInstance
// finds that out.
std::optional<ComponentManager::Entry> ComponentManager::getComponentDescription(const QString& url) const {
  const auto found = symbols_.find(widgetNameOf(url));
  if (found == symbols_.end()) return {};
  return Entry{found.key(), found.value()};
}

Ref<Object> ComponentManager::getComponentInstance(const QString& url) const {
  const std::optional<Entry> entry = getComponentDescription(url);
  // The registry is asked only when there is an entry. For "file:!widgets/slider.wmod" the name is
  // slider and the class sought is sliderSymbol.
  if (const ClassInfo* type = entry ? ClassInfo::find(entry->symbol) : nullptr) return type->create();
  // The two texts tell a missing class from a missing entry. The line ends with the full address,
  // so the same widget under two addresses is logged twice.
  logOnce((entry ? "Component class defifntion not found: " : "Component desctiption not found: ") + url);
  return nullptr;
}

}  // namespace sarvik
