/*
 * Serialises the dashboard on show and uploads it to the user's host. execute() settles the file
 * name and folder, and saveKvml() then checks the stage, relativizes it, writes the markup and
 * passes it to uploadDashboard(). The upload answers later through one of two callbacks, which
 * tell the user. As saveKvml() can also be called by name as a registered method, it repeats the
 * check for a stage and relies on nothing from execute().
 */
#include "dialogs/exports/actions/save_dashboard_action.h"

#include "connectors/notices.h"
#include "dashboard/relativization/relativization_helper.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/users/user_manager.h"
#include "live/contracts/api.h"
#include "live/ords/ord.h"
#include "stage/stage_container.h"
#include "stage/writing/serializer.h"
#include "stage/writing/serializer_error_dlg.h"

namespace sarvik {

KV_REGISTER(SaveDashboardAction, BaseBehaviorAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SaveDashboardAction")
    .feature(ActionName{"Save Dashboard"})
    .method("saveKvml", &SaveDashboardAction::saveKvml);

namespace {

SarvikStageContainer* stageOnShow() {
  const auto& navigator = NavigationManagerAdapter::instance().sarvikDocumentNavigator();
  return navigator ? dynamic_cast<SarvikStageContainer*>(navigator->sarvikStageContainer()) : nullptr;
}

void tellNotSaved(const QString& reason) {
  Notices::instance().alert(reason, "The dashboard was not saved");
}

// Returns something that a file name can be appended to: "^shared/home.kvml" gives "^shared/",
// "^shared" gives "^shared/", and "^" stays as it is.
QString folderMeantBy(const QString& ord) {
  const QString path = withoutStation(ord);
  if (path.contains(u".kvml")) return path.left(path.lastIndexOf(u'/') + 1);
  const bool isClosed =
      path.endsWith(u'/') || path.endsWith(u'^') || path.endsWith(u'!') || path.endsWith(u"sarvikHome:");
  return isClosed ? path : path + u'/';
}

void uploadDashboard(const QString& file, const QString& markup) {
  // Both callbacks hold the file name by value, because they run after this function has returned.
  const auto taken = [file](const QString&) {
    Notices::instance().notify(file, "The dashboard was saved", Notices::Kind::Save);
  };
  const auto failed = [file] { tellNotSaved("The host did not take " + file + u'.'); };
  SarvikAPI::getInstance(UserManager::instance().host(), true)
      ->uploadFile(taken, file, markup.toUtf8(), failed);
}

}  // namespace

void SaveDashboardAction::execute(Event*, bool) {
  const SarvikStageContainer* stage = stageOnShow();
  if (!stage) return;
  if (type_ == SAVE) return saveKvml(stage->fileToSave());
  if (path_.isEmpty()) setPath(stage->fileToSave());
  // "Home" becomes "Home.kvml" and "Home.KVML" stays. An empty name stays empty, so that
  // saveKvml() refuses it with a message.
  const bool lacksEnding = !filename_.isEmpty() && !filename_.contains(u".kvml", Qt::CaseInsensitive);
  saveKvml(lacksEnding ? filename_ + ".kvml" : filename_, folderMeantBy(path_));
}

void SaveDashboardAction::saveKvml(const QString& name, const QString& folder) {
  const Ref<SarvikStageContainer> stage = stageOnShow();
  if (!stage) return;
  if (name.isEmpty()) return tellNotSaved("It has no file name.");
  // Its file may already be that of the next dashboard, which this one would replace.
  if (stage->awaitsDocument()) return tellNotSaved("Another dashboard is on its way.");
  const QString file = folder + name;
  // Has to come before serialize(), which writes the stage as it then is.
  RelativizationHelper::relativize(stage, true);
  SarvikSerializer writer;
  const QString markup = stage->runtime()->serialize(&writer);
  // Null means success here; an empty text that is not null still counts as an error.
  const QString error = stage->runtime()->lastSerialiserError();
  if (!error.isNull()) return make<SerializerErrorDlg>()->show(error);
  // Empty markup is not sent, as it would replace the stored dashboard with an empty file.
  if (!markup.isEmpty()) uploadDashboard(file, markup);
}

Ref<BaseBehaviorAction> SaveDashboardAction::clone(Object*, Object*) const {
  auto copy = make<SaveDashboardAction>();
  copy->setType(type_);
  copy->setPath(path_);
  copy->setFilename(filename_);
  return copy;
}

}  // namespace sarvik
