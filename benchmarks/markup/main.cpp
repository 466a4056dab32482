/*
 * Measures how long markup takes to become a tree of bound objects. Documents of three sizes are
 * generated as text, then parsed as plain XML and built on a stage, so that the cost of building
 * shows against that of parsing. A last document, in which all generated tiles follow one source,
 * gives the cost of changing that source and of taking the bindings down.
 */
#include "core/class_info.h"
#include "core/xml.h"
#include "kvml/markup/marshalling_metadata_registry.h"
#include "kvml/stage_container.h"
#include "measure.h"
#include "platform/heap.h"

namespace sarvik {

class Tile : public Container {
  KV_OBJECT(Tile)
  KV_MEMBER(QString, text, setText, "")
  KV_MEMBER(double, value, setValue, 0)
};

KV_REGISTER(Tile, Container, "bench").element("bench", "Tile").style("color", StyleType::Color);

// Tiles in groups of a hundred, each about a hundred characters long. Every fifth follows the source.
static QString document(int elements, bool isBound) {
  QString markup = QStringLiteral(R"(<b:Tile xmlns:b="urn:bench" id="root"><b:Tile id="source" value="1"/>)");
  for (int i = 0; i < elements; ++i) {
    // At i = 0 a group is only opened; at 100, 200 and so on the previous one is closed first. The
    // last group is closed after the loop together with the root, so there must be at least one
    // element.
    if (i % 100 == 0) markup += i == 0 ? QStringLiteral("<b:Tile>") : QStringLiteral("</b:Tile><b:Tile>");
    const QString value = isBound || i % 5 == 0 ? QStringLiteral("{source.value}") : QString::number(i);
    // The first argument fills both places marked %1, the position and the text. The percent sign
    // of the width is left alone, as no digit follows it.
    markup += QStringLiteral(
                  "<b:Tile x=\"%1\" y=\"%2\" width=\"100%\" text=\"Zone temperature %1\" value=\"%3\" "
                  "color=\"#3366FF\"/>\n")
                  .arg(i % 1920)
                  .arg(i / 7)
                  .arg(value);
  }
  return markup + QStringLiteral("</b:Tile></b:Tile>");
}

static void measureDocument(int elements) {
  const QString markup = document(elements, false);
  auto stage = make<StageContainer>();
  // The stage must be complete when setMxml() returns, or the time would not cover the building.
  stage->setAsync(false);
  char name[64];
  std::snprintf(name, sizeof name, "%d elements, %.2f MB: XML alone", elements, markup.size() / 1e6);
  measure::print(name, measure::best(5, [&] { Xml::parse(markup); }), "ms");
  std::snprintf(name, sizeof name, "%d elements: read, built and bound", elements);
  measure::print(name, measure::best(5, [&] { stage->setMxml(markup); }), "ms",
                 elements == 10'000 ? "150" : "");
}

static void measureBindings() {
  auto stage = make<StageContainer>();
  stage->setAsync(false);
  stage->setMxml(document(10'000, true));
  auto& source = dynamic_cast<Tile&>(*stage->get("source"_n).object());
  // Each run adds one to the current value, so that every run is a real change.
  measure::print("10000 bindings follow a change of their source",
                 measure::best(20, [&] { source.setValue(source.value() + 1); }), "ms", "5");
  // One run only, since a second would find the stage already empty. The reference to the source
  // must not be used after this.
  measure::print("10000 bindings end with their document", measure::best(1, [&] { stage->clearStage(); }),
                 "ms");
}

}  // namespace sarvik

int main() {
  using namespace sarvik;
  prepareHeap();
  // Ties the registered classes to the namespace that the generated markup declares, so it has to
  // come before the first document is built.
  MarshallingMetadataRegistry::instance().registerSingleNamespaceMarshallingMetadata(
      NamespaceTable::ofRegisteredClasses("bench", "urn:bench"));
  for (int elements : {1'000, 10'000, 100'000}) measureDocument(elements);
  measureBindings();
  return 0;
}
