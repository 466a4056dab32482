#pragma once

#include <QRect>
#include <QString>

namespace sarvik {

// The markup with all namespaces declared on its first element, each under its usual prefix.
QString document(const QString& markup);

// A dashboard as the editor stores it, with these components on its root panel. The wrapper of the canvas has
// the id "main", the canvas "canvas" and the panel "panel".
QString storedDashboard(const QString& components, const QString& canvasAttributes = {});

// A label in its wrapper that a value map feeds with a point of the sample building ("/AHU1/SupplyTemp"). The
// label has the id, the map the id with "Map" behind it.
QString placedValue(const QString& id, const QRect& place, const QString& point,
                    const QString& labelAttributes = {});

// A stored dashboard of so many placed values, "v0" and on, of the rooms of the sample building. On a screen
// of wallScreen() its canvas is scaled by 0.83.
QString wallOfValues(int count);
QSize wallScreen(int count);
QString wallPoint(int index);  // the path of the point that a widget shows

}  // namespace sarvik
