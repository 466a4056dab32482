/*
 * Enters templates and their groups in the class registry.
 */
#include "environment/navigation/template_model.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(TemplateModel, Object, "");
KV_REGISTER(TemplatesGroupModel, Object, "");

}  // namespace sarvik
