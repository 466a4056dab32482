/*
 * Plays the browser behind PageBridge by running the program's scripts in a QJSEngine against a
 * small document model. The script in the constructor keeps a tree of elements, counts loads and
 * notes which element has the focus. Callbacks stay in C++, while a function of the same name on
 * the application object records that page code has called them, which is how finishLoading can
 * pass an onload on to the program.
 */
#pragma once

#include <gtest/gtest.h>

#include <QJSEngine>

#include "core/json.h"
#include "platform/page_bridge.h"

namespace sarvik {

// A web page around the program: just enough of a browser's document to run the script that it is given.
class FakePage : public PageBridge {
 public:
  FakePage() {
    // The application sits 8 pixels from the left, which shows in a frame's position: x 100
    // becomes 108px. block(n) passes over the body's first child, so block(0) is childNodes[1].
    run(R"js(
      var window = this, navigator = {appVersion: "5.0"}, reported = [], focused = null, loads = 0;
      function element(name) {
        var made = {nodeName: name.toUpperCase(), style: {}, childNodes: [],
          get firstChild() { return this.childNodes[0]; },
          appendChild: function (child) { this.childNodes.push(child); return child; },
          removeChild: function (child) { this.childNodes.splice(this.childNodes.indexOf(child), 1); },
          setAttribute: function (key, value) { this[key] = value; if (key == "src") ++loads; },
          focus: function () { focused = this.id; }};
        if (name == "iframe") made.contentDocument = {body: element("body"), open: function () {},
          write: function (markup) { this.markup = markup; }, close: function () {}};
        return made;
      }
      function search(node, id) {
        return node.id == id ? node : node.childNodes.map(n => search(n, id)).find(n => n);
      }
      var application = {offsetLeft: 8, offsetTop: 0};
      var document = {"": application, body: element("body"), documentElement: {clientWidth: 1280},
                      createElement: element, getElementById: id => search(document.body, id)};
      function block(n) { return document.body.childNodes[(n || 0) + 1]; }
      function frame(n) { return block(n).firstChild; }
      function look(n) {
        var s = block(n).style;
        return [s.visibility, s.zIndex, s.left, s.top, s.width, s.height].join(" ");
      })js");
  }

  bool available() const override { return true; }
  // The script is a function expression, so it needs the parentheses before it can be called on
  // the spot.
  Value evaluate(const QString& script) override { return run('(' + script + ")()"); }
  Value call(const QString& function, const Arguments& arguments) override {
    QStringList texts;
    for (const Value& argument : arguments) texts += toJson(argument);
    return run(function + '(' + texts.join(u',') + ')');
  }
  void addCallback(const QString& name, const Ref<Function>& callback) override {
    callbacks_[name] = callback;
    run(u"application.%1 = () => { reported.push('%1'); }"_qs.arg(name));
  }

  // Results other than booleans come back as text, so a count of two is compared with "2".
  Value run(const QString& script) {
    const QJSValue result = engine_.evaluate(script);
    EXPECT_FALSE(result.isError()) << qPrintable(script.left(60) + ": " + result.toString());
    return result.isBool() ? Value(result.toBool()) : Value(result.toString());
  }
  QString operator()(const QString& expression) { return run(expression).toText(); }
  // The frame's onload must call a registered callback: the name it reported is looked up with
  // at(), which throws for an unknown one.
  void finishLoading(int frame = 0) {
    callbacks_.at((*this)(u"frame(%1).onload(), reported.pop()"_qs.arg(frame)))->invoke();
  }

 private:
  QJSEngine engine_;
  std::map<QString, Ref<Function>> callbacks_;
};

}  // namespace sarvik
