#pragma once

#include "core/observable_list.h"

namespace sarvik {

class TemplatesGroupModel;

// A dashboard to begin a new one from.
class TemplateModel : public Object {
  KV_OBJECT(TemplateModel)
  KV_MEMBER(QString, name, setName)
  KV_MEMBER(QString, kvml, setKvml)                         // its markup
  KV_MEMBER(WeakRef<TemplatesGroupModel>, group, setGroup)  // that it belongs to

 public:
  QByteArray icon;  // a picture of it
};

// Templates that are kept in one place.
class TemplatesGroupModel : public Object {
  KV_OBJECT(TemplatesGroupModel)
  KV_MEMBER(QString, name, setName)
  KV_MEMBER(QString, path, setPath)
  KV_MEMBER(bool, changed, setChanged, false)  // since it was saved
  KV_MEMBER(Ref<ObservableList>, templates, setTemplates)
};

}  // namespace sarvik
