#pragma once

#include "core/observable_list.h"
#include "core/record.h"
#include "dashboard/documents/left_references.h"

namespace sarvik {

class Container;
class ContainerMachinery;

// Runs the script of a container, and hears the changes that ask for a run. Its container owns it.
class ContainerScript : public Object {
 public:
  ContainerScript(Container& container, ContainerMachinery& machinery)
      : container_(container), machinery_(machinery) {}

  // Requests are merged, and served by commit().
  void requestRun();
  void requestListening();  // as `executeOnChange` says then
  void commit();
  void stopListening();
  void takeBackReferences();

 private:
  void listen();
  void followTables();
  void forgetTables();
  void propertiesChanged(CollectionEvent& event);
  void tableChanged(Event& event);

  void execute();
  Ref<Record> prepareContext() const;
  const Record& functions();
  void writeResults(const Record& context);

  Container& container_;
  ContainerMachinery& machinery_;
  WeakRef<ObservableList> properties_;  // listened to
  std::vector<WeakRef<Object>> tables_;
  Ref<Record> functions_;
  Ref<LeftReferences> references_;
  bool isRunRequested_ = false;
  bool isListeningRequested_ = false;
  bool isRunning_ = false;
};

}  // namespace sarvik
