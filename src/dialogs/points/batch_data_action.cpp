#include "dialogs/points/batch_data_action.h"

#include "core/class_info.h"
#include "dialogs/points/data_action_action.h"
#include "live/contracts/api.h"
#include "live/definitions/string_data_definition.h"
#include "live/ords/runtime_context_manager.h"

namespace sarvik {

KV_REGISTER(BatchDataAction, BaseBehaviorAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "BatchDataAction")
    .feature(ActionName{"Batch Data Action"});

void BatchDataAction::execute(Event*, bool) {
  const Ref<BatchDataAction> kept = this;
  if (!context_) context_ = SarvikRuntimeContextManager::getContextForObject(this);
  if (!context_ || ords_.isEmpty()) return;
  const Ref<ISarvikAPI> connector = SarvikAPI::getInstance(context_->host());
  for (const QString& line : QString(ords_).replace(u'\r', u'\n').split(u'\n', Qt::SkipEmptyParts)) {
    const QStringList ords = line.split(u',');
    const auto point = make<SarvikStringDataDefinition>();
    point->setNavOrd(ords.size() > 1 ? ords[0] : nodeOfDataOrd(line));
    point->setData(ords.size() > 1 ? ords[1] : line);
    connector->invoke({}, *point, action_, useParam_ ? toValue(parameter_) : Value());
  }
}

Ref<BaseBehaviorAction> BatchDataAction::clone(Object*, Object*) const {
  auto copy = make<BatchDataAction>();
  copy->setAction(action_);
  copy->setOrds(ords_);
  copy->setParameter(parameter_);
  copy->setUseParam(useParam_);
  return copy;
}

}  // namespace sarvik
