// Compiled once for all rooms: what nearly every file includes, and nothing of our own.
#pragma once

#include <QBrush>
#include <QByteArray>
#include <QColor>
#include <QDateTime>
#include <QHash>
#include <QImage>
#include <QPainter>
#include <QPainterPath>
#include <QString>
#include <QTransform>
#include <algorithm>
#include <cmath>
#include <functional>
#include <memory>
#include <optional>
#include <variant>
#include <vector>
