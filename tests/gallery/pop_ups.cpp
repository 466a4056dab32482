/*
 * Shows what appears above a page: an alert, a window, a tip, and effects on a block. Everything
 * here starts from a button, and addButton wraps a plain function into its click listener. The
 * alert's answer comes back through a callback that writes into a label on the page. The window is
 * handed to PopUps and leaves it again on its own close event.
 */
#include "toolkit/pop_ups.h"
#include "page.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/alert.h"
#include "toolkit/controls/containers/canvas.h"
#include "toolkit/controls/text/label.h"
#include "toolkit/controls/text/text.h"
#include "toolkit/effects/fade.h"
#include "toolkit/effects/move.h"
#include "toolkit/images/image_source.h"

namespace sarvik::gallery {

namespace {

// The variable exists so that the image is entered during start-up. Its name must stay the same as
// the icon named in ask().
const bool entered = addBuiltInImage(QStringLiteral("gallery.question"),
                                     R"(<svg xmlns="http://www.w3.org/2000/svg" width="32" height="32">
  <circle cx="16" cy="16" r="15" fill="#009DFF"/>
  <path d="M12 12.5a4 4 0 1 1 5.5 3.7c-1 .5-1.5 1.2-1.5 2.3" fill="none" stroke="#FFF" stroke-width="2.6" stroke-linecap="round"/>
  <circle cx="16" cy="23" r="1.7" fill="#FFF"/>
</svg>)");

Button* addButton(Box& parent, const QString& label, std::function<void()> clicked) {
  Button* button = parent.add(make<Button>());
  button->setLabel(label);
  button->setHeight(40);
  button->addEventListener("click"_n,
                           Listener(button, [clicked = std::move(clicked)](Event&) { clicked(); }));
  return button;
}

// The answer comes later through the callback, which holds a Ref so that the label is still there
// even if the page has gone by then.
void ask(Label* answer) {
  Alert::show({.text = QStringLiteral(
                   "The schedule has been changed. Do you want to save it before you leave this page?"),
               .title = QStringLiteral("Unsaved changes"),
               .choices = {{Alert::Answer::Yes, QStringLiteral("Save")},
                           {Alert::Answer::No},
                           {Alert::Answer::Cancel}},
               .standard = Alert::Answer::Yes,
               .icon = "gallery.question"},
              [answer = Ref<Label>(answer)](Alert::Answer given) {
                // Indexed by the number behind the answer, so the order must follow the enum: the
                // value 2 reads "Saved". A further answer in the enum needs a further text here.
                const char* texts[] = {"OK", "Cancelled", "Saved", "Not saved"};
                answer->setText(QStringLiteral("Answer: ") + QString::fromLatin1(texts[size_t(given)]));
              });
}

// Each call makes a new window, so several can be open at once.
void openWindow() {
  auto window = make<TitleWindow>();
  window->setTitle(QStringLiteral("A window"));
  window->setShowCloseButton(true);
  window->setResizable(true);
  window->setWidth(320);
  window->setHeight(200);
  for (Name side : {"paddingLeft"_n, "paddingRight"_n, "paddingTop"_n}) window->setStyle(side, 16);
  Text* text = window->add(make<Text>());
  text->setPercentWidth(100);
  text->setText(QStringLiteral(
      "Drag it by its title, and its size by the lower right corner. The page below stays alive."));
  // The listener belongs to the window, so it captures a raw pointer. A Ref would let the window
  // keep itself alive.
  window->addEventListener("close"_n,
                           Listener(window, [window = window.get()](Event&) { PopUps::remove(window); }));
  PopUps::add(window);
  // Centred last, when the window has its size and is among the pop-ups.
  PopUps::center(window);
}

void fillEffects(Box& card) {
  Canvas* canvas = card.add(make<Canvas>());
  canvas->setPercentWidth(100);
  canvas->setHeight(60);
  Canvas* block = canvas->add(make<Canvas>());
  block->setWidth(90);
  block->setHeight(50);
  block->setStyle("backgroundColor"_n, 0x009DFF);
  block->setStyle("cornerRadius"_n, 6);
  // The styles tie a fade to showing and hiding, so the button has just to switch the visibility.
  block->setStyle("showEffect"_n, "Fade");
  block->setStyle("hideEffect"_n, "Fade");
  Box& line = addLine(card);
  addButton(line, QStringLiteral("Show and hide"), [block] { block->setVisible(!block->visible()); });
  // One Move serves all clicks and lives on in the listener that captures it. Its goal is chosen
  // anew each time from where the block stands: from 0 it goes to 220, from 220 back to 0, and a
  // block caught at 60 goes to 220.
  auto move = make<Move>();
  move->setTarget(block);
  move->setEasing(QStringLiteral("Back.easeOut"));
  addButton(line, QStringLiteral("Move"), [move, block] {
    move->setXTo(block->x() < 100 ? 220 : 0);
    move->play();
  });
}

const Page popUpsPage(60, "Pop-ups", "What stands over the page", [](Box& page) {
  Box& row = addRow(page);
  Box& alerts = addCard(row, QStringLiteral("Alert"), QStringLiteral("Asks before anything else goes on"));
  // Made before the button, whose listener needs it, but added after it, so that it stands below.
  auto answer = make<Label>();
  addButton(alerts, QStringLiteral("Leave the page"), [answer = answer.get()] { ask(answer); });
  answer->setText(QStringLiteral("No answer yet"));
  alerts.add(answer);
  Box& windows =
      addCard(row, QStringLiteral("Window"), QStringLiteral("Moved by its title, resized at its corner"));
  addButton(windows, QStringLiteral("Open a window"), openWindow);
  Box& tips =
      addCard(row, QStringLiteral("Tip"), QStringLiteral("Shown when the pointer rests or a finger is held"));
  // The click does nothing, as the button is there for its tip.
  addButton(tips, QStringLiteral("Rest here"), [] {
  })->setToolTip(QStringLiteral("Starts the pump at once, whatever its schedule says."));
  fillEffects(addCard(page, QStringLiteral("Effects"), QStringLiteral("Played by triggers and by code")));
});

}  // namespace

}  // namespace sarvik::gallery
