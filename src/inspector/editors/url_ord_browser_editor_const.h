#pragma once

#include <QStringView>

// What the browser of a server's files and views offers. Dashboards hold these texts, in this letter case.
namespace sarvik::URLOrdBrowserEditorConst {

inline constexpr QStringView FILES_AND_VIEWS = u"fileAndViews";
inline constexpr QStringView KVML_FILES_AND_VIEWS = u"KvmlFileAndViews";
inline constexpr QStringView KVML_FILES_VIEWS_PDFS = u"KvmlFileViewsPdfs";
inline constexpr QStringView NODE_ONLY = u"NodeOnly";
inline constexpr QStringView FOLDER_ONLY = u"FolderOnly";
inline constexpr QStringView BAJA_PXVIEW = u"baja:PxView";  // no mode: the type of a station's graphics view

}  // namespace sarvik::URLOrdBrowserEditorConst
