/*
 * Makes templates and their groups known to the class registry, so that their properties can be
 * read and set by name. A group refers to its templates through `templates`, and a template has a
 * `group` property of its own.
 */
#include "environment/template_model.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(TemplateModel, Object, "")
    .property("name", &TemplateModel::name, &TemplateModel::setName)
    .property("kvml", &TemplateModel::kvml, &TemplateModel::setKvml)
    .property("group", &TemplateModel::group, &TemplateModel::setGroup);
KV_REGISTER(TemplatesGroupModel, Object, "")
    .property("name", &TemplatesGroupModel::name, &TemplatesGroupModel::setName)
    .property("path", &TemplatesGroupModel::path, &TemplatesGroupModel::setPath)
    .property("changed", &TemplatesGroupModel::changed, &TemplatesGroupModel::setChanged)
    .property("templates", &TemplatesGroupModel::templates, &TemplatesGroupModel::setTemplates);

}  // namespace sarvik
