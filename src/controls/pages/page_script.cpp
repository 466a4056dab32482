/*
 * Holds the script behind the page's `WebPage` object and sends it over the bridge. Each control
 * has a block with its own id, and a frame inside it is made when first needed. Loading an address
 * or writing markup empties the block first, so that each load gets a new frame, and settings made
 * on the old frame are gone with it. When a frame has loaded, the script calls the function named
 * after the id with "_load" behind it on the application's element. Places are given relative to
 * that element, whose offset synchVisualState adds.
 */
#include "controls/pages/page_script.h"

#include "core/json.h"
#include "platform/page_bridge.h"
#include "toolkit/application.h"

namespace sarvik {

// {0} is the name of the application's element.
static constexpr char pageScript[] = R"js(function () {
  var page = window.WebPage = window.WebPage || {};
  var isOldBrowser = /MSIE [5-8]\./.test(navigator.appVersion);

  function application() { return (isOldBrowser ? window : document)[{0}]; }
  function wrapper(id) { return document.getElementById(id); }
  function documentOf(frame) { return frame.contentDocument || frame.contentWindow.document; }
  function makeClear(element) {
    element.style.backgroundColor = "transparent";
    element.style.border = "none";
    return element;
  }
  function addBlock() {
    var block = makeClear(document.createElement("div"));
    block.style.position = "absolute";
    block.style.left = block.style.top = "0px";
    block.style.zIndex = -1;
    return document.body.appendChild(block);
  }
  function addFrame(id) {
    var frame = document.createElement(
        isOldBrowser ? "<iframe onload=\"WebPage.reportLoad('" + id + "')\">" : "iframe");
    if (!isOldBrowser) frame.onload = function () { page.reportLoad(id); };
    frame.setAttribute("frameborder", "0");
    frame.setAttribute("width", "100%");
    frame.setAttribute("height", "100%");
    return wrapper(id).appendChild(frame);
  }
  function frameOf(id) { return wrapper(id).firstChild || addFrame(id); }
  function empty(id) {
    while (wrapper(id).firstChild) wrapper(id).removeChild(wrapper(id).firstChild);
  }
  function isApplet(node) {
    return node.nodeName == "EMBED" ? String(node.type).indexOf("java-applet") > 0
                                    : node.nodeName == "DIV" && node.id == "applet";
  }

  addBlock().appendChild(makeClear(document.createElement("input"))).id = "focusHelper";

  page.reportLoad = function (id) { application()[id + "_load"](); };
  page.createWrapperDiv = function (id) { addBlock().id = id; };
  page.removeWrapperDiv = function (id) { document.body.removeChild(wrapper(id)); };
  page.synchVisualState = function (id, shown, z, left, top, width, height) {
    var style = wrapper(id).style;
    style.visibility = shown ? "visible" : "hidden";
    style.zIndex = z;
    style.left = application().offsetLeft + parseFloat(left) + "px";
    style.top = application().offsetTop + parseFloat(top) + "px";
    style.width = width;
    style.height = height;
  };
  page.followUrl = function (id, address) {
    empty(id);
    if (address) addFrame(id).setAttribute("src", address);
  };
  page.insertHTML = function (id, markup) {
    empty(id);
    var framed = documentOf(addFrame(id));
    framed.open();
    framed.write(markup);
    framed.close();
  };
  page.setBGColor = function (id, color) {
    var body = documentOf(frameOf(id)).body;
    if (body) body.style.backgroundColor = color || "";
  };
  page.setScrolling = function (id, value) { frameOf(id).setAttribute("scrolling", value); };
  page.containsApplet = function (id) {
    try {
      var nodes = documentOf(wrapper(id).firstChild).body.childNodes;
      for (var i = 0; i < nodes.length; ++i)
        if (isApplet(nodes[i])) return true;
    } catch (fromAnotherOrigin) {}
    return false;
  };
  page.getWindowWidth = function () {
    return Math.max(0, document.innerWidth || 0, document.documentElement.clientWidth || 0,
                    document.body.clientWidth || 0);
  };
  page.resetFocus = function () { wrapper("focusHelper").focus(); };
})js";

// Has to run before the first call to a `WebPage` function over a bridge, because the script
// defines them all.
void injectPageScript() {
  static auto& served = *new WeakRef<PageBridge>;
  PageBridge& bridge = PageBridge::instance();
  // The comparison is with the bridge that got the script last, so a new bridge gets it again.
  // Running the script twice on one page would append a second "focusHelper" input, since that
  // line runs at once and not inside a function.
  if (served == &bridge) return;
  served = &bridge;
  // The JSON form brings its own quotes and escapes: an id of app ends up as document["app"] in
  // the script, where the placeholder stands between square brackets.
  const QString name = toJson(Value(Application::instance().id() + ""));
  bridge.evaluate(QString::fromLatin1(pageScript).replace(u"{0}"_qs, name));
}

}  // namespace sarvik
