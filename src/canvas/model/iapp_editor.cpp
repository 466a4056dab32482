/*
 * Draws the background and the grid of an editing surface and keeps the list of selected nodes.
 * updateGrid() is the one entry to drawing: it clears both layers and draws them again from the
 * settings, so it has to run after each change that affects them. The selection holds nodes that
 * shared a parent when they were added.
 */
#include "canvas/model/iapp_editor.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(IAppEditor, LayeredSurface, "");

void IAppEditor::setEditorMode(bool enabled) {
  // The base goes first, because updateGrid() asks editorMode() whether to draw the grid.
  LayeredSurface::setEditorMode(enabled);
  updateGrid();
}

// --- background and grid ---

void IAppEditor::updateGrid() {
  for (const Layer drawn : {Layer::Background, Layer::Grid})
    if (layer(drawn).hasDrawing()) layer(drawn).drawing().clear();
  // Takes the larger of each dimension: a world of 800 by 600 on a surface of 1000 by 400 gives
  // 1000 by 600.
  const QRectF area(QPointF(), worldSize().expandedTo(ownSize()));
  if (backgroundSettings_) drawBackground(area);
  if (gridSettings_ && gridSettings_->visible() && editorMode()) drawGrid(area);
}

void IAppEditor::drawBackground(const QRectF& area) {
  const BackgroundSettingsModel& settings = *backgroundSettings_;
  const double alpha = std::isnan(settings.alpha()) ? 1 : settings.alpha();
  const bool isTiled = settings.type() == BackgroundSettingsModel::BACKGROUND_TYPE_PATTERN;
  Container& ground = layer(Layer::Background);
  // A pattern gets its opacity from the layer, a colour from its fill. Resetting the layer to 1
  // keeps an earlier pattern's alpha from dimming the colour a second time.
  ground.setAlpha(isTiled ? alpha : 1);
  if (settings.type() == BackgroundSettingsModel::BACKGROUND_TYPE_COLOR)
    ground.drawing().fillRect(area, settings.color(), alpha);
  if (!isTiled || settings.pattern.isNull()) return;
  ground.drawing().beginImageFill(settings.pattern, {});
  ground.drawing().rect(0, 0, area.width(), area.height());
  ground.drawing().endFill();
}

void IAppEditor::drawGrid(const QRectF& area) {
  const GridSettingsModel& grid = *gridSettings_;
  const double thickness = std::min(grid.thickness(), GridSettingsModel::MAX_THICKNESS);
  Container& lines = layer(Layer::Grid);
  // An overlay grid takes the component layer's index; otherwise the layer goes back to its own.
  viewLayer().setChildIndex(&lines, grid.overlay() ? int(Layer::Component) : int(Layer::Grid));
  Drawing& drawing = lines.drawing();
  if (grid.type() == GridSettingsModel::LINE_TYPE) {
    // Lines are centred on multiples of the step, which must be above zero for the loop to end.
    // Width 100, step 40 and thickness 2 give lines at 0, 40 and 80, the second covering 39 to 41.
    for (double x = 0; x <= area.width(); x += grid.step())
      drawing.fillRect({x - thickness / 2, 0, thickness, area.height()}, grid.color(), grid.alpha());
    for (double y = 0; y <= area.height(); y += grid.step())
      drawing.fillRect({0, y - thickness / 2, area.width(), thickness}, grid.color(), grid.alpha());
  } else if (grid.type() == GridSettingsModel::DOT_TYPE) {
    drawing.beginFill(grid.color(), grid.alpha());
    for (double x = 0; x <= area.width(); x += grid.step())
      for (double y = 0; y <= area.height(); y += grid.step()) drawing.circle(x, y, thickness);
    drawing.endFill();
  }
}

// --- selection ---

void IAppEditor::addToSelection(IQuilletModel& model) {
  if (std::ranges::find(selected_, &model, &Ref<IQuilletModel>::get) != selected_.end()) return;
  // Comparing with the first entry is enough, since each later one had to pass the same test.
  if (selected_.empty() || selected_.front()->uicomponent()->parent() == model.uicomponent()->parent())
    selected_.emplace_back(&model);
}

void IAppEditor::deselect(const IQuilletModel& model) {
  std::erase_if(selected_, [&](const Ref<IQuilletModel>& selected) {
    return model.uicomponent()->contains(selected->uicomponent());
  });
}

}  // namespace sarvik
