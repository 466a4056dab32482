/*
 * Asks the user to accept the agreement and acts on the answer. open() picks the edition, replaces
 * a dialog that is still open and sizes the new one, and the buttons lead to agree() or refused().
 * agree() marks the user and leaves the sending to accepted(), so a derived edition can change
 * what is sent and where a refusal leads.
 */
#include "environment/agreement/eula_dialog.h"

#include "environment/agreement/agreement_text.h"
#include "environment/agreement/nuvrett_eula_dialog.h"
#include "environment/host_address.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/reading_area.h"
#include "environment/users/user_manager.h"
#include "platform/page_bridge.h"
#include "runtime/settings/settings.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/spacer.h"
#include "toolkit/design/design.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

// A product name that matches neither comparison gets the text of a third edition, not an error.
static Ref<EULADialog> makeEdition(const QString& product) {
  if (product == u"Nuvrett") return make<NuvrettEULADialog>();
  return make<EULADialog>(product == u"Sarvik" ? product : "Orvalt", "Logout");
}

void EULADialog::open() {
  // The reference is weak, so it doesn't keep a closed dialog alive, and it is allocated once and
  // never destroyed.
  static auto& last = *new WeakRef<EULADialog>;
  PopUps::remove(last);
  const Ref<EULADialog> dialog = makeEdition(SarvikSettings::sarvikName);
  last = dialog;
  constexpr double widest = 800, percent = 75;
  dialog->setPercentWidth(percent);
  dialog->setPercentHeight(percent);
  dialog->setMinWidth(0);
  dialog->setMinHeight(0);
  // At 75 percent, a width of 1000 gives 750, while 1600 would give 1200 and is cut to 800.
  dialog->setMaxWidth(widest);
  PopUps::growWithWindow(*dialog);
  PopUps::add(dialog, nullptr, true);
  PopUps::center(dialog);
  // Whoever refuses gets to the login, which must not lie under the question.
  PageBridge::instance().addEventListener("left"_n, Listener(dialog, [](Event&) { PopUps::remove(last); }));
}

EULADialog::EULADialog(const QString& product, const QString& refusal) {
  setStyleName("dialog");
  setTitle("End-User Agreement");
  for (Name side : {"paddingLeft"_n, "paddingTop"_n, "paddingRight"_n, "paddingBottom"_n}) setStyle(side, 10);
  setStyle("horizontalAlign"_n, "center");
  setStyle("verticalAlign"_n, "middle");
  // The window itself doesn't scroll, just the text does, so the buttons stay in view.
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  ReadingArea* area = add(make<ReadingArea>());
  area->setVerticalScrollPolicy("on");
  area->text().setText(agreementText(product));
  ControlBar* bar = add(make<ControlBar>());
  bar->setStyleName("dialogButtons");
  Design::pad(*bar, {0, Design::gap, 0, Design::gap});
  // This spacer and the one at the end share the free width, which centers the buttons.
  bar->add(make<Spacer>())->setPercentWidth(100);
  addButton(*bar, "I Agree", [this] { agree(); })->setStyleName("blueButton");
  addButton(*bar, refusal, [this] { refused(); });
  bar->add(make<Spacer>())->setPercentWidth(100);
}

// Returns the button so that a caller can replace the plain style, as is done for "I Agree".
Button* EULADialog::addButton(Container& bar, const QString& label, std::function<void()> pressed) {
  Button* button = bar.add(make<Button>());
  button->setLabel(label);
  button->setMinWidth(120);
  button->setMinHeight(Design::fingerSize);
  button->setStyleName("plainButton");
  button->addEventListener("click"_n, Listener(this, [pressed = std::move(pressed)](Event&) { pressed(); }));
  return button;
}

void EULADialog::agree() {
  // Removing the pop-up may drop the last other reference, and accepted() still has to run on this
  // object.
  const Ref<EULADialog> kept = this;
  PopUps::remove(this);
  // Has to precede accepted(), which sends this same user record.
  UserManager::instance().currentUser()->setEulaAccepted(true);
  accepted();
}

void EULADialog::accepted() {
  UserManager::instance().currentUser()->putUser();
}

void EULADialog::refused() {
  PageBridge::instance().leaveTo(hostAddress(NavigationManagerAdapter::instance().host(), "/logout"));
}

}  // namespace sarvik
