/*
 * Holds the one current application and swaps it on the stage; instance() makes one if there is
 * none, so a reference from it lasts only until the next open() or close().
 */
#include "toolkit/application.h"

#include "core/class_info.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(Application, Container, "");

namespace {
Ref<Application>& current() {
  static auto& application = *new Ref<Application>;
  return application;
}
}  // namespace

Application& Application::instance() {
  if (!current()) open(make<Application>());
  return *current();
}

void Application::open(Ref<Application> application) {
  close();
  // Set before the child is added, so that code run by the adding finds this application through
  // instance().
  current() = std::move(application);
  current()->setPercentWidth(100);
  current()->setPercentHeight(100);
  static_cast<Container&>(Stage::instance().layer(Stage::Layer::Application)).addChild(current());
}

void Application::close() {
  if (!current()) return;
  Stage::instance().setFocus(nullptr);
  for (Stage::Layer layer :
       {Stage::Layer::Application, Stage::Layer::PopUps, Stage::Layer::ToolTips, Stage::Layer::Cursor})
    static_cast<Container&>(Stage::instance().layer(layer)).removeAllChildren();
  // Cleared last: a call of instance() during the removal must not open a new application.
  current() = nullptr;
}

}  // namespace sarvik
