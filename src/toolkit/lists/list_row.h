#pragma once

#include "toolkit/component.h"

namespace sarvik {

// Cuts what it holds to its own size.
class ListArea : public Component {
  KV_OBJECT(ListArea)

 public:
  void add(Ref<Node> node) { insertChild(children_.content, std::move(node), -1); }
  void take(Node* node);
  void place(const QRectF& rect);
  std::optional<QRectF> childrenClip() const override { return QRectF(QPointF(), ownSize()); }
};

// What shows one item of a list: its ground, the indicators, and over them one renderer for each column. It
// cuts nothing off.
class ListRow : public Component {
  KV_OBJECT(ListRow)

 public:
  ListRow();

  int index() const { return index_; }
  const Value& item() const { return item_; }

  // The renderer of a column, made from a class or factory; the same source again keeps it. It stands in
  // `holder`, which is a part of this row, else in the row itself. None when the source makes no component.
  Component* useCell(int column, const Value& source, ListArea* holder = nullptr);
  void dropCell(int column);
  Component* cell(int column) const;  // none where there is none
  int cellCount() const { return int(cells_.size()); }
  int columnAt(QPointF stagePoint) const;  // of the cell there, else 0

  Shape& selectionIndicator() const { return *selectionIndicator_; }

 private:
  friend class ListBase;
  struct Cell {
    Value source;
    Ref<Component> renderer;
  };

  std::vector<Cell> cells_;
  Ref<Shape> selectionIndicator_;
  Value item_;
  int index_ = -1;
  bool isFilled_ = false;
  bool isLaidOut_ = false;
  bool wasSelected_ = false;
};

}  // namespace sarvik
