package jp.ne.tarnwick.googleplay_velnor;

import java.awt.image.BufferedImage;

/**
 * A web page that the game shows over itself. The page is fetched and drawn on a thread of its own;
 * the game's window shows the picture in the page's rectangle, where it can be scrolled.
 */
public final class WebView {
    private static int pagesMade;

    private final int number = ++pagesMade;
    private int width;

    public WebView() {}

    /** The game's side of this page, for reports that nothing here sends. */
    public void setJavascriptIf(long plugin) {}

    public void setWebViewClient(long plugin) {}

    /** In pixels of the frame, from its upper left corner. */
    public void setMargins(int left, int top, int width, int height) {
        this.width = width;
        open(number, left, top, width, height);
    }

    public native void setVisibility(boolean visible);

    public void loadUrl(String address) {
        Velnor.say("page", address);
        Thread painter = new Thread(() -> load(address), "page");
        painter.setDaemon(true);
        painter.start();
    }

    public native void destroy();

    private void load(String address) {
        try {
            PagePainter.paint(address, width, this::deliver);
        } catch (Exception | VirtualMachineError failure) {
            // The failure's own message may hold the address, and with it the account.
            Velnor.say("page", "can't be shown: " + failure.getClass().getSimpleName());
        } finally {
            deliver(number, 0, 0, null);
        }
    }

    private void deliver(BufferedImage strip) {
        int height = strip.getHeight();
        deliver(number, width, height, strip.getRGB(0, 0, width, height, null, 0, width));
    }

    private static native void open(int page, int left, int top, int width, int height);

    /**
     * Called on the painter's thread for each strip of the page, from top to bottom, and at last
     * without pixels. A page without strips can't be had.
     */
    private static native void deliver(int page, int width, int height, int[] pixels);
}
