package jp.ne.tarnwick.googleplay_velnor;

import java.awt.Font;
import java.awt.Graphics2D;
import java.awt.Image;
import java.awt.RenderingHints;
import java.awt.image.BufferedImage;
import java.io.ByteArrayInputStream;
import java.io.ByteArrayOutputStream;
import java.io.IOException;
import java.io.InputStream;
import java.io.StringReader;
import java.net.SocketTimeoutException;
import java.net.URI;
import java.net.URL;
import java.net.URLConnection;
import java.nio.charset.StandardCharsets;
import java.text.Normalizer;
import java.util.Hashtable;
import java.util.function.Consumer;
import javax.imageio.ImageIO;
import javax.swing.JEditorPane;
import javax.swing.JLabel;
import javax.swing.text.AttributeSet;
import javax.swing.text.ComponentView;
import javax.swing.text.Document;
import javax.swing.text.Element;
import javax.swing.text.MutableAttributeSet;
import javax.swing.text.SimpleAttributeSet;
import javax.swing.text.View;
import javax.swing.text.ViewFactory;
import javax.swing.text.html.CSS;
import javax.swing.text.html.HTMLDocument;
import javax.swing.text.html.HTMLEditorKit;
import javax.swing.text.html.ImageView;
import javax.swing.text.html.StyleSheet;

/**
 * Fetches a web page and draws it in strips, with the JDK's HTML renderer. All that the page names
 * is fetched here, so that it comes from a web server, and within the page's time.
 */
final class PagePainter {
    private static final int PAGE_WIDTH = 320; // points, as on a phone
    private static final int LAYOUT_WIDTH = PAGE_WIDTH + 1; // the last one stays white
    private static final int MOST_PIXELS = 16_000_000; // a longer page is cut off
    private static final int STRIP_PIXELS = 400_000; // few enough for the game to take in one frame
    private static final int MOST_BYTES = 8 << 20; // of a page, a style sheet or a picture
    private static final int MOST_MILLISECONDS = 10_000; // of waiting for all of them together
    private static final Font FONT = new Font("M PLUS 1", Font.PLAIN, 13);

    private long waited; // for web servers, in milliseconds

    private PagePainter() {}

    /** Hands over the page's strips from top to bottom, at a width of so many pixels. */
    static void paint(String address, int width, Consumer<BufferedImage> strips)
            throws IOException {
        URL url = URI.create(address).toURL();
        PagePainter painter = new PagePainter();
        String html = painter.fetchText(url);
        synchronized (PagePainter.class) { // the renderer isn't made for several threads
            draw(painter.layOut(url, html), width, strips);
        }
    }

    // --- What the page is made of

    private int timeLeft(long since) throws IOException {
        long left = MOST_MILLISECONDS - waited - (System.currentTimeMillis() - since);
        if (left <= 0) throw new SocketTimeoutException();
        return (int) left;
    }

    private byte[] fetch(URL url) throws IOException {
        if (!url.getProtocol().matches("https?")) throw new IOException("not a web address");
        long start = System.currentTimeMillis();
        URLConnection connection = url.openConnection();
        connection.setConnectTimeout(timeLeft(start));
        connection.setReadTimeout(timeLeft(start));
        ByteArrayOutputStream content = new ByteArrayOutputStream();
        try (InputStream in = connection.getInputStream()) {
            byte[] piece = new byte[1 << 14];
            for (int size; (size = in.read(piece)) >= 0 && content.size() < MOST_BYTES; ) {
                content.write(piece, 0, size);
                timeLeft(start);
            }
        } finally {
            waited += System.currentTimeMillis() - start;
        }
        return content.toByteArray();
    }

    private String fetchText(URL url) throws IOException {
        return new String(fetch(url), StandardCharsets.UTF_8);
    }

    /** Where the renderer looks up the page's pictures. */
    private final class Pictures extends Hashtable<URL, Image> {
        private static final long serialVersionUID = 1;

        @Override
        public Image get(Object address) {
            try {
                return ImageIO.read(new ByteArrayInputStream(fetch((URL) address)));
            } catch (IOException | RuntimeException missing) {
                return null;
            }
        }
    }

    /**
     * Without pictures: the renderer would load them by itself, from anywhere. Where a brace is
     * missing the renderer throws, and the page goes without the rules that follow.
     */
    private final class Styles extends StyleSheet {
        private static final long serialVersionUID = 1;

        @Override
        public void importStyleSheet(URL url) {
            try {
                loadRules(new StringReader(fetchText(url)), url);
            } catch (IOException | RuntimeException missing) {
                Velnor.say("page", "without a style sheet");
            }
        }

        @Override
        public void addRule(String rules) {
            try {
                super.addRule(rules);
            } catch (RuntimeException unreadable) {
                Velnor.say("page", "without some of its styles");
            }
        }

        @Override
        public AttributeSet getDeclaration(String styles) {
            try {
                return super.getDeclaration(styles);
            } catch (RuntimeException unreadable) {
                return SimpleAttributeSet.EMPTY;
            }
        }

        @Override
        public void addCSSAttribute(MutableAttributeSet set, CSS.Attribute key, String value) {
            super.addCSSAttribute(set, key, value);
            removePictures(set);
        }

        @Override
        public AttributeSet translateHTMLToCSS(AttributeSet html) {
            MutableAttributeSet styles = (MutableAttributeSet) super.translateHTMLToCSS(html);
            removePictures(styles);
            return styles;
        }

        private void removePictures(MutableAttributeSet set) {
            set.removeAttribute(CSS.Attribute.BACKGROUND_IMAGE);
            set.removeAttribute(CSS.Attribute.LIST_STYLE_IMAGE);
        }
    }

    // --- Drawing

    private JEditorPane layOut(URL base, String html) {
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
        document.putProperty("imageCache", new Pictures());
        pane.setText(html);
        pane.setSize(LAYOUT_WIDTH, Short.MAX_VALUE);
        pane.setSize(LAYOUT_WIDTH, pane.getPreferredSize().height);
        return pane;
    }

    private static void draw(JEditorPane pane, int width, Consumer<BufferedImage> strips) {
        double scale = (double) width / PAGE_WIDTH;
        int height = Math.min(Math.max(1, (int) (pane.getHeight() * scale)), MOST_PIXELS / width);
        int most = Math.max(1, STRIP_PIXELS / width);
        for (int top = 0; top < height; top += most) {
            BufferedImage strip =
                    new BufferedImage(
                            width, Math.min(most, height - top), BufferedImage.TYPE_INT_RGB);
            Graphics2D graphics = strip.createGraphics();
            graphics.setRenderingHint(
                    RenderingHints.KEY_INTERPOLATION, RenderingHints.VALUE_INTERPOLATION_BILINEAR);
            graphics.translate(0, -top);
            graphics.scale(scale, scale);
            pane.paint(graphics);
            graphics.dispose();
            strips.accept(strip);
        }
    }

    private final class Kit extends HTMLEditorKit {
        private static final long serialVersionUID = 1;

        @Override
        public Document createDefaultDocument() {
            StyleSheet styles = new Styles();
            styles.addStyleSheet(getStyleSheet());
            HTMLDocument document = new Words(styles);
            document.setParser(getParser());
            return document;
        }

        @Override
        public ViewFactory getViewFactory() {
            return new HTMLFactory() {
                @Override
                public View create(Element element) {
                    View view = super.create(element);
                    if (view instanceof ImageView) ((ImageView) view).setLoadsSynchronously(true);
                    // Controls, objects and frames could name Java classes, local files and
                    // pictures, even in their captions.
                    return view instanceof ComponentView ? new Gap(element) : view;
                }
            };
        }
    }

    /**
     * The page's words, in signs that the font has: it lacks wide letters, half-width kana and some
     * brackets.
     */
    private static final class Words extends HTMLDocument {
        private static final long serialVersionUID = 1;

        Words(StyleSheet styles) {
            super(styles);
        }

        @Override
        public HTMLEditorKit.ParserCallback getReader(int position) {
            return new HTMLReader(position) {
                @Override
                public void handleText(char[] text, int at) {
                    for (int i = 0; i < text.length; i++) {
                        if (!FONT.canDisplay(text[i])) text[i] = alike(text[i]);
                    }
                    super.handleText(text, at);
                }
            };
        }

        private static char alike(char sign) {
            int bracket = "【】〔〕《》".indexOf(sign);
            if (bracket >= 0) return "[][]〈〉".charAt(bracket);
            if (sign < '\uff00') return sign;
            return Normalizer.normalize(String.valueOf(sign), Normalizer.Form.NFKC).charAt(0);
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
