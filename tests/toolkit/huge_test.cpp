/*
 * Gives the toolkit extreme sizes, dashes, texts and skins and checks that painting still ends
 * within a limit of processor time. Most tests build a component and hand it to paintInTime, which
 * shows it, runs an optional step, paints one picture and takes it off again, so that the next one
 * is painted alone. The returned picture lets a test check that the work was not simply left out.
 */
#include <ctime>

#include "slowness.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/panel.h"
#include "toolkit/controls/text/text.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/filters/drop_shadow_filter.h"
#include "toolkit/images/image.h"
#include "toolkit/modelview/layered_surface.h"
#include "toolkit/painting/painting.h"
#include "toolkit/stage_test.h"
#include "toolkit/text/text_editor.h"
#include "toolkit/text/text_field.h"
#include "toolkit/text/text_layout.h"

namespace sarvik {
namespace {

// The measured time includes showing the component and the optional step, so costly setters belong
// in that step. Being processor time, it does not grow while the process waits.
class HugeTest : public StageTest {
 protected:
  // Shows it for one picture, within a second of processor time.
  QImage paintInTime(
      Ref<Component> component, const std::string& what, std::function<void()> then = [] {}) {
    const std::clock_t start = std::clock();
    QImage surface(400, 300, QImage::Format_RGB32);
    show(component);
    then();
    Painting::instance().paint(surface, 1, true);
    Application::instance().removeChild(component);
    EXPECT_LT(std::clock() - start, CLOCKS_PER_SEC * slowness) << what;
    return surface;
  }
};

TEST_F(HugeTest, AnySizeAndScaleIsPaintedInTime) {
  const auto makePanel = [] {
    auto panel = make<Panel>();
    panel->set("title"_n, "Pumps");
    panel->setStyle("backgroundColor"_n, 0xFF0000);
    panel->add(make<Button>())->setLabel("Start");
    panel->add(make<Image>())->setSource(make<ImageData>(QImage(4, 4, QImage::Format_Mono)));
    panel->setWidth(200);
    panel->setHeight(200);
    return panel;
  };
  for (const char* member : {"width", "height", "scaleX", "x"})
    for (double value : {1e6, 1e308, double(INFINITY), -double(INFINITY)})
      for (double rotation : {0, 30}) {
        const Ref<Panel> panel = makePanel();
        panel->set(member, value);
        panel->setRotation(rotation);
        // The shadow joins in at the three values beyond 1e6.
        if (value != 1e6) panel->setFilters({make<DropShadowFilter>()});
        const QImage picture = paintInTime(panel, member + (" " + std::to_string(value)));
        // The pixel at x 250 lies beyond the usual width of 200, so it is red only if the new
        // width takes effect. With a turn of 30 degrees about the corner, (250, 280) is about
        // (356, 118) inside the panel, whereas (250, 150) would be only 5 below its top edge.
        if (member == std::string("width") && value > 0) {
          EXPECT_EQ(picture.pixel(250, rotation == 0 ? 150 : 280), 0xFFFF0000) << value << " " << rotation;
        }
      }
}

TEST_F(HugeTest, EndlessDashesMakeASolidLine) {
  auto line = make<Component>();
  line->drawing().lineStyle(4);
  line->drawing().lineDashes({5, 5});
  line->drawing().moveTo(0, 10);
  // The 199 pieces are 17.9 million long together, which would be about 1.8 million dashes. Pixel
  // 7 would fall into the first gap, from 5 to 10, so black there means a solid line.
  for (int i = 1; i < 200; ++i) line->drawing().lineTo(i * 90000, 10 + i % 2);
  EXPECT_EQ(paintInTime(line, "dashes").pixel(7, 10), 0xFF000000);
}

TEST_F(HugeTest, LongTextsAreSetInTime) {
  for (const char* piece : {"&a", "w", "<a '", "<b>a</i>", "<b>a</b>\n"}) {
    auto text = make<Text>();
    text->setWidth(200);
    // Each text is about 100000 characters long, whatever the length of its piece. Besides one
    // endless word there are entities and tags that never close or close wrongly.
    const QString markup = QString(piece).repeated(100000 / int(strlen(piece)));
    paintInTime(text, piece, [&] {
      text->setHtmlText(markup);
      frame();
    });
  }
}

TEST(TextLayout, ALongParagraphIsBrokenLikeAShortOne) {
  const QString words = QStringLiteral("pump ");
  const TextLayout few(words.repeated(50), {}, {}, 200, true), many(words.repeated(2000), {}, {}, 200, true);
  // All words are alike, so each line must hold as many as the first one. The last line is left
  // out because it may be shorter.
  for (int line = 0; line + 1 < many.lineCount(); ++line)
    ASSERT_EQ(many.lineEnd(line), line * few.lineStart(1) + few.lineEnd(0)) << line;
}

TEST_F(HugeTest, ASelectionInATurnedFieldIsPaintedInTime) {
  auto input = make<TextInput>();
  input->set("text"_n, "Supply air");
  input->setRotation(30);
  paintInTime(input, "selection", [&] {
    input->setFocus();
    input->editedField()->setSelection(1, 4);
  });
}

TEST_F(HugeTest, ASkinDoesNotWearItself) {
  auto button = make<Button>();
  button->setStyle("skin"_n, Button::staticClass());
  auto box = make<Container>();
  box->setStyle("borderSkin"_n, LayeredSurface::staticClass());
  box->setStyle("backgroundColor"_n, 0);
  for (const Ref<Component>& host : {Ref<Component>(button), Ref<Component>(box)}) {
    paintInTime(host, "skin");
    // The host gets one skin, and that skin, being of a class that would ask for the same again,
    // gets none. Otherwise each would build the next without end.
    ASSERT_EQ(host->children().behind.size(), 1u);
    EXPECT_TRUE(host->children().behind[0]->children().behind.empty());
  }
}

}  // namespace
}  // namespace sarvik
