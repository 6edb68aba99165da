package jp.ne.tarnwick.googleplay_velnor;

/**
 * A web page that the game shows over itself. A desktop opens it in its own browser, and in the
 * page's place says so.
 */
public final class WebView {
    public WebView() {}

    /** The game's side of this page, for reports that nothing here sends. */
    public void setJavascriptIf(long plugin) {}

    public void setWebViewClient(long plugin) {}

    public native void setMargins(int left, int top, int width, int height);

    public native void setVisibility(boolean visible);

    public void loadUrl(String address) {
        if (!address.isEmpty()) Velnor.openURL(address);
    }

    public native void destroy();
}
