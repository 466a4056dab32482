#include "environment/isarvik_document_navigator.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ISarvikDocumentNavigator, Container, "")
    .abstract()
    .property("sarvikStageContainer", &ISarvikDocumentNavigator::sarvikStageContainer,
              &ISarvikDocumentNavigator::setSarvikStageContainer)
    .property("selectedChild", &ISarvikDocumentNavigator::selectedChild,
              &ISarvikDocumentNavigator::setSelectedChild)
    .property("selectedIndex", &ISarvikDocumentNavigator::selectedIndex,
              &ISarvikDocumentNavigator::setSelectedIndex)
    .property("selectedObject", &ISarvikDocumentNavigator::selectedObject,
              &ISarvikDocumentNavigator::setSelectedObject);

}  // namespace sarvik
