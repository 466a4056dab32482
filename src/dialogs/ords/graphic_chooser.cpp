/*
 * Sets up an OrdBrowser for graphics, with the current user's roots split into those for nodes and
 * those for files.
 */
#include "dialogs/ords/graphic_chooser.h"

#include "dialogs/ords/ord_browser.h"
#include "environment/users/user_manager.h"

namespace sarvik {

// Needs a current user, whose roots are read at once.
void showGraphicChooser(const QString& preselected, std::function<void(const QString& ord)> chosen) {
  const UserManager& users = UserManager::instance();
  const Ref<ObservableList> roots = toObservableList(users.currentUser()->userRoots());
  const auto browser = make<OrdBrowser>();
  browser->setTitleMediator("Open Px");
  browser->host = users.host();
  browser->ordRoots = UserManager::getOrdRoots(*roots);
  browser->documentRoots = UserManager::getFileRoots(*roots);
  browser->fileFilter = ".px";
  browser->documentFilter = "baja:PxView";
  browser->setDefaultOrd(preselected);
  // The browser also passes a display name, which callers here don't get.
  browser->callBack = [chosen = std::move(chosen)](const QString& ord, const QString&) { chosen(ord); };
  browser->show();
}

}  // namespace sarvik
