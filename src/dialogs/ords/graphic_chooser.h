#pragma once

#include <QString>
#include <functional>

namespace sarvik {

// Lets the user pick a station graphic below their roots: a ".px" file, or the view of a node.
void showGraphicChooser(const QString& preselected, std::function<void(const QString& ord)> chosen);

}  // namespace sarvik
