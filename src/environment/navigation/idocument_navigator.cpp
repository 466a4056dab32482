#include "environment/navigation/idocument_navigator.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ISarvikDocumentNavigator, Container, "")
    .abstract()
    .property("sarvikStageContainer", &ISarvikDocumentNavigator::sarvikStageContainer,
              &ISarvikDocumentNavigator::setSarvikStageContainer)
    .property("selectedChild", &ISarvikDocumentNavigator::selectedChild,
              &ISarvikDocumentNavigator::setSelectedChild);

}  // namespace sarvik
