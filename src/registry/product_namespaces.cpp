/*
 * Tells the marshalling registry which prefix stands for which packages in markup. The pairs are
 * kept in a constant table, and registerProductNamespaces hands them over one by one from top to
 * bottom, after a first prefix whose packages come from the settings. Since the order of
 * registration affects how classes are written, the sequence of calls matters as much as the pairs
 * themselves.
 */
#include "registry/product_namespaces.h"

#include "kvml/markup/marshalling_metadata_registry.h"
#include "runtime/settings/settings.h"

namespace sarvik {

namespace {

// Both pointers refer to string literals, which live as long as the program, so the table owns
// nothing. The uri is passed on exactly as written: some end in ".*", some in no star, and one has
// a star without a dot before it, so they should not be made uniform.
struct Namespace {
  const char* prefix;
  const char* uri;
};

// The order is part of the format: it settles where a class with several elements is written.
constexpr Namespace namespaces[] = {
    {"dockable", "net.pranto.mx.dockable.*"},
    {"datatypes", "com.tolvane.sarvik.datatypes.*"},
    {"datatypes2", "com.tolvane.sarvik.skyspark.datatypes.*"},
    {"salesforce", "com.tolvane.sarvik.salesforce.*"},
    {"lumbrae", "com.lumbrae.controls.*"},
    {"components", "com.tolvane.sarvik.components.*"},
    {"dynamicProperty", "com.tolvane.sarvik.components.absoluteLayout.dynamicProperty*"},
    {"gauges", "com.tolvane.sarvik.components.gauges.*"},
    {"charthelpers", "com.tolvane.sarvik.components.chartHelpers.*"},
    {"youtube", "com.tolvane.sarvik.components.youtube.*"},
    {"views", "com.tolvane.sarvik.views"},
    {"widgets", "com.tolvane.sarvik.views.widgets.*"},
    {"mxcontrols", "mx.controls.*"},
    {"chartHelpersutil", "com.tolvane.sarvik.components.chartHelpers.util.*"},
    {"uiHelpers", "com.tolvane.sarvik.components.uiHelpers.*"},
    {"gx", "com.tolvane.px.components.gx.*"},
    {"px", "com.tolvane.px.components.*"},
    {"pxPanes", "com.tolvane.px.components.panes.*"},
    {"pxShapes", "com.tolvane.px.components.shapes.*"},
    {"pxWeather", "com.tolvane.px.components.weather.*"},
    {"lqd", "ru.tavrin.liquid.lqd.*"},
    {"kv", "com.tolvane.sarvik.metadata.liquid.*"},
    {"cf", "com.tolvane.sarvik.metadata.liquid.classFeatures.*"},
    {"pf", "com.tolvane.sarvik.metadata.liquid.propertyFeatures.*"},
    {"vellor", "com.vellor.containers.*"},
    {"quibbComponents", "ws.quibb.mx.containers.*"},
    {"model", "com.tolvane.doreriziz.editor.model.*"},
    {"view", "com.tolvane.doreriziz.editor.view.*"},
    {"componentsShapes", "com.tolvane.sarvik.components.shapes.*"},
    {"pelmetPaint", "com.pelmet.paint.*"},
    {"pxComponentsUtils", "com.tolvane.px.components.utils"},
    {"filters", "com.tolvane.sarvik.filters.*"},
    {"gradientInfo", "com.tolvane.sarvik.propertyInspector.editors.gradients.*"},
    {"propertyDescriptor", "com.tolvane.propertyInspector.*"},
    {"daterange", "com.tolvane.sarvik.components.daterange.*"},
    {"kvmedia", "com.tolvane.sarvik.components.kvmedia.*"},
    {"eem", "com.tolvane.sarvik.eem.*"},
    {"proficy", "com.tolvane.sarvik.proficy.*"},
    {"KvServ", "com.tolvane.sarvik.kvserv.*"},
    {"Php", "com.tolvane.sarvik.phpapi.*"},
    {"webctrl", "com.tolvane.sarvik.webctrl.*"},
    {"splunk", "com.tolvane.sarvik.splunk.*"},
    {"sqlstream", "com.tolvane.sarvik.sqlstream.*"},
    {"lucid", "com.tolvane.sarvik.lucid.*"},
    {"absoluteLayout", "com.tolvane.sarvik.components.absoluteLayout.*"},
};

}  // namespace

// A new row at the end of the table leaves the order of the present ones as it is; one put in
// between comes ahead of all rows below it.
void registerProductNamespaces() {
  MarshallingMetadataRegistry& registry = MarshallingMetadataRegistry::instance();
  // This prefix takes a whole list of packages and goes first, so it stands ahead of every row of
  // the table.
  registry.registerClasses("varnix", SarvikSettings::chartKitNamespaces);
  // The registry takes a list, so the single uri is wrapped in one: the row for "mxcontrols"
  // becomes a call with that prefix and a list holding just "mx.controls.*".
  for (const auto& [prefix, uri] : namespaces) registry.registerClasses(prefix, {uri});
}

}  // namespace sarvik
