package jp.ne.tarnwick.googleplay_velnor;

import java.awt.Font;
import java.awt.Graphics2D;
import java.awt.RenderingHints;
import java.awt.image.BufferedImage;
import java.io.IOException;
import java.io.InputStream;
import java.net.URI;
import java.net.URL;
import java.net.URLConnection;
import java.nio.charset.StandardCharsets;
import javax.swing.JEditorPane;
import javax.swing.JLabel;
import javax.swing.text.ComponentView;
import javax.swing.text.Element;
import javax.swing.text.StyleConstants;
import javax.swing.text.View;
import javax.swing.text.ViewFactory;
import javax.swing.text.html.HTML;
import javax.swing.text.html.HTMLDocument;
import javax.swing.text.html.HTMLEditorKit;
import javax.swing.text.html.ImageView;

/** Fetches a web page and draws all of it into one picture, with the JDK's HTML renderer. */
final class PagePainter {
    private static final int PAGE_WIDTH = 320; // points, as on a phone
    private static final int LAYOUT_WIDTH = PAGE_WIDTH + 1; // the last one stays white
    private static final int MOST_PIXELS = 3_000_000; // a longer page is cut off
    private static final int MOST_BYTES = 1 << 20;
    private static final int TIMEOUT_MILLISECONDS = 10_000;
    private static final Font FONT = new Font("M PLUS 1", Font.PLAIN, 13);

    private PagePainter() {}

    /** Returns the page at a width of so many pixels. */
    static BufferedImage paint(String address, int width) throws IOException {
        URL url = URI.create(address).toURL();
        if (!isWeb(url)) throw new IOException("not a web address");
        return draw(url, fetch(url), width);
    }

    private static boolean isWeb(URL url) {
        return url != null && url.getProtocol().matches("https?");
    }

    private static String fetch(URL url) throws IOException {
        URLConnection connection = url.openConnection();
        connection.setConnectTimeout(TIMEOUT_MILLISECONDS);
        connection.setReadTimeout(TIMEOUT_MILLISECONDS);
        try (InputStream in = connection.getInputStream()) {
            return new String(in.readNBytes(MOST_BYTES), StandardCharsets.UTF_8);
        }
    }

    /** One page at a time: the renderer isn't made for several threads. */
    private static synchronized BufferedImage draw(URL base, String html, int width) {
        JEditorPane pane = new JEditorPane();
        pane.setEditable(false);
        pane.setBorder(null);
        pane.setEditorKit(new Kit());
        pane.putClientProperty(JEditorPane.HONOR_DISPLAY_PROPERTIES, true);
        pane.putClientProperty(
                RenderingHints.KEY_TEXT_ANTIALIASING, RenderingHints.VALUE_TEXT_ANTIALIAS_ON);
        pane.putClientProperty(
                RenderingHints.KEY_FRACTIONALMETRICS, RenderingHints.VALUE_FRACTIONALMETRICS_ON);
        pane.setFont(FONT);
        HTMLDocument document = (HTMLDocument) pane.getDocument();
        document.setBase(base);
        document.putProperty("IgnoreCharsetDirective", true);
        pane.setText(html);
        pane.setSize(LAYOUT_WIDTH, Short.MAX_VALUE);
        pane.setSize(LAYOUT_WIDTH, pane.getPreferredSize().height);

        double scale = (double) width / PAGE_WIDTH;
        int height = Math.min(Math.max(1, (int) (pane.getHeight() * scale)), MOST_PIXELS / width);
        BufferedImage picture = new BufferedImage(width, height, BufferedImage.TYPE_INT_RGB);
        Graphics2D graphics = picture.createGraphics();
        graphics.setRenderingHint(
                RenderingHints.KEY_INTERPOLATION, RenderingHints.VALUE_INTERPOLATION_BILINEAR);
        graphics.scale(scale, scale);
        pane.paint(graphics);
        graphics.dispose();
        return picture;
    }

    /** Waits for a page's pictures, and lets it name neither local files nor Java classes. */
    private static final class Kit extends HTMLEditorKit {
        private static final long serialVersionUID = 1;

        @Override
        public ViewFactory getViewFactory() {
            return new HTMLFactory() {
                @Override
                public View create(Element element) {
                    Object tag = element.getAttributes().getAttribute(StyleConstants.NameAttribute);
                    if (tag == HTML.Tag.IMG) return new WebPicture(element);
                    if (tag == HTML.Tag.OBJECT || tag == HTML.Tag.FRAME) return new Gap(element);
                    return super.create(element);
                }
            };
        }
    }

    private static final class WebPicture extends ImageView {
        WebPicture(Element element) {
            super(element);
            setLoadsSynchronously(true);
        }

        @Override
        public URL getImageURL() {
            URL url = super.getImageURL();
            return isWeb(url) ? url : null;
        }
    }

    private static final class Gap extends ComponentView {
        Gap(Element element) {
            super(element);
        }

        @Override
        protected JLabel createComponent() {
            return new JLabel();
        }
    }
}
