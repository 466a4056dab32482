#pragma once

#include <QHash>
#include <QString>

namespace sarvik {

using TextBundle = QHash<QString, QString>;  // texts by key

const QHash<QString, TextBundle>& englishTexts();  // by the name of the bundle

}  // namespace sarvik
