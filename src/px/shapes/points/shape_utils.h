#pragma once

#include <QLineF>
#include <QPolygonF>
#include <optional>

#include "core/observable_list.h"

namespace sarvik::SarvikShapeUtils {

constexpr double insertionReach = 20;  // how near to the outline a click must be to add a point

// Between a list of Point and plain points. An item that is no point counts as (0, 0).
QPolygonF pointsOf(const ObservableList* list);
Ref<ObservableList> toPointList(const QPolygonF& points);

QString arrayOfPointsToString(const QPolygonF& points, QChar separator = u',');  // each as "x,y"
// Every point is followed by the middle between it and the next, the first being the next of the last.
QPolygonF insertMiddlePoints(const QPolygonF& points);
// Of the perpendicular from the point; none beside the segment, and for one without length.
std::optional<QPointF> footPoint(QPointF point, const QLineF& segment);
bool insertOnNearestEdge(ObservableList* list, QPointF click);  // of equally near edges, the first
QPolygonF withoutVertices(const QPolygonF& points, const std::vector<int>& indices);  // never fewer than two

}  // namespace sarvik::SarvikShapeUtils
