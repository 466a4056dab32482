/*
 * Gives stage tests a fixture for small documents. put() builds a canvas through page(), stores
 * the text on the test host and returns the ord that names it. The markup helpers nest: property()
 * makes one dynamic property, properties() wraps a list of them, and holder() sets that list into
 * a container. The others look at results: titleOn() and listed() read objects of the stage,
 * fetches() counts in the host's request log, and `notices` collects the messages shown.
 */
#pragma once

#include "canvas/properties/dynamic_property.h"
#include "dashboards/dashboard_test.h"
#include "logged_notices.h"

namespace sarvik {

// Puts small documents on the host and looks at what the stage makes of them.
class StageDocumentsTest : public DashboardTest {
 protected:
  // A canvas with a label "title" that reads the document's name. Returns its ord.
  QString put(const QString& name, const QString& content = {}) {
    host.setFile("kvml/" + name + ".kvml", page(name, content).toUtf8());
    return ordOf(name);
  }
  static QString page(const QString& name, const QString& content) {
    // The content is joined on after arg() has run, so a %1 inside it is not replaced by the name.
    return document(
        QString(R"(<mx:Canvas width="100%" height="100%"><mx:Label id="title" text="%1"/>)").arg(name) +
        content + "</mx:Canvas>");
  }
  static QString ordOf(const QString& name) { return "file:!kvml/" + name + ".kvml"; }
  static QString property(const QString& name, const QString& attributes, const QString& type = "string") {
    return QString(R"(<dynamicProperty:DynamicProperty name="%1" type="%2" displayType="%2" %3/>)")
        .arg(name, type, attributes);
  }
  static QString properties(const QString& list) {
    return "<components:dynamicProperties><datatypes:SarvikParentedCollection>" + list +
           "</datatypes:SarvikParentedCollection></components:dynamicProperties>";
  }
  static QString holder(const QString& list, const QString& attributes = {}) {
    return R"(<components:VirtualSarvikContainer id="dashboardPropertyBox" )" + attributes + ">" +
           properties(list) + "</components:VirtualSarvikContainer>";
  }
  static QString listed(const ObservableList* list) {
    QStringList pairs;
    // Two properties n and m with the values on and 7 come out as "n=on m=7".
    for (const auto& one : propertiesIn(list)) pairs += one->name() + '=' + one->value().toText();
    return pairs.join(' ');
  }
  static QString titleOn(const StageContainer& stage) {
    const Value title = stage.get("title");
    // Empty for a missing title as well as for one without text.
    return title.isObject() ? title.object()->get("text").toText() : QString("");
  }
  int fetches(const QString& name) const {
    return int(std::ranges::count_if(host.log(), [&](const host::Request& request) {
      // The slash keeps out names that merely end alike: "b" does not count "kvml/ab.kvml".
      return request.path.endsWith('/' + name + ".kvml");
    }));
  }

  struct : LoggedNotices {
    void alert(const QString& text, const QString&, std::function<void()>) override { texts += text; }
    void notify(const QString& text, const QString&, Kind, double) override { texts += text; }
    QStringList texts;
  } notices;
};

}  // namespace sarvik
