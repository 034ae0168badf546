#include "ui/WebViewLayoutStack.h"

void WebViewLayoutStack::MenuInsert() { NotBuilt("WebViewLayoutStack"); }
