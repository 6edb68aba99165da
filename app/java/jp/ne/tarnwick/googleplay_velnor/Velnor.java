package jp.ne.tarnwick.googleplay_velnor;

import java.awt.Desktop;
import java.awt.GraphicsEnvironment;
import java.io.File;
import java.net.URI;
import java.util.Arrays;
import java.util.Locale;
import java.util.concurrent.CountDownLatch;
import java.util.concurrent.Executor;
import java.util.concurrent.Executors;
import java.util.concurrent.TimeUnit;
import java.util.concurrent.atomic.AtomicBoolean;
import javax.swing.JOptionPane;
import jp.ne.tarnwick.iab.IabManager;

/**
 * The application: starts the game, and does for it what only the platform can. The game calls
 * these methods by name. Services that a desktop lacks are a line on the verbose console.
 */
public final class Velnor {
    private static final String VERSION = "4.3.0";
    private static final int LONGEST_END_SECONDS = 5;

    /** The desktop's browser and dialogs, which take long the first time: no frame waits for them. */
    private static final Executor desktop = Executors.newCachedThreadPool();

    private static boolean headless;
    private static boolean verbose;
    private static final AtomicBoolean asksToQuit = new AtomicBoolean();

    private Velnor() {}

    public static void main(String[] options) {
        headless = Arrays.asList(options).contains("--headless");
        verbose = Arrays.asList(options).contains("--verbose");
        // Web pages are then painted without a display.
        if (headless) System.setProperty("java.awt.headless", "true");
        // The desktop doesn't know that dialogs belong to the game's window, and would hide them.
        if (canAsk()) desktop.execute(() -> JOptionPane.getRootFrame().setAlwaysOnTop(true));
        System.loadLibrary("velnor");
        CountDownLatch end = new CountDownLatch(1);
        Runtime.getRuntime().addShutdownHook(new Thread(() -> endGame(end)));
        int exitCode = openSurface(options);
        end.countDown();
        System.exit(exitCode);
    }

    /**
     * On Ctrl-C and SIGTERM Java would free at once what the game is still using. This holds it up
     * until the game has ended.
     */
    private static void endGame(CountDownLatch end) {
        if (end.getCount() == 0) return;
        setDelete();
        try {
            end.await(LONGEST_END_SECONDS, TimeUnit.SECONDS);
        } catch (InterruptedException impatience) {
            Thread.currentThread().interrupt();
        }
    }

    /** Shows the game until it ends, and answers the program's exit code. */
    private static native int openSurface(String[] options);

    /** The game's time in seconds since 1970; with --clock it isn't the computer's. */
    public static native long now();

    /** The game server's host name. */
    public static native String nativeGetServerDomain();

    /** Ends the game. */
    public static native void setDelete();

    /** Prints what a service would have done, with --verbose. */
    public static void say(String service, String text) {
        if (verbose) warn(service, text);
    }

    /**
     * Prints a line without the value of an address's "agent", by which the server knows the
     * account, and without the control characters that a terminal would obey.
     */
    public static void warn(String service, String text) {
        String open = text.replaceAll("([?&]agent=)[^&#]*", "$1");
        System.out.println("[" + service + "] " + open.replaceAll("[\\p{Cc}&&[^\n\t]]", "?"));
    }

    // --- Who the player is

    public static String getAppVersion() {
        return VERSION;
    }

    /** The game reads its version back from between the first "/" and "(". */
    public static String createUserAgent(long ownId) {
        return "Velnor/" + VERSION + "(Desktop):" + ownId;
    }

    /** Shown in transfers and inquiries: one text for each id, which doesn't look like its neighbours'. */
    public static String createSecretOwnID(long ownId) {
        long mixed = ownId * 2654435761L & 0xffffffffL;
        return String.format("%7s", Long.toString(mixed, 36)).replace(' ', '0').toUpperCase(Locale.ROOT);
    }

    public static String getPushRegID() {
        return "";
    }

    // --- The store

    public static void sendBuyRequest(int product) {
        IabManager.buy(product);
    }

    public static int getPaymentState() {
        return IabManager.hasEnded(headless) ? 1 : 0;
    }

    public static int getPaymentResult() {
        return IabManager.boughtProduct();
    }

    // --- The device

    public static void openURL(String address) {
        say("browser", address);
        // The advertising services' page would open unasked, and cover the game.
        if (!headless && !address.contains("/affili/")) desktop.execute(() -> browse(address));
    }

    private static void browse(String address) {
        try {
            URI page = URI.create(address);
            if (!"http".equals(page.getScheme()) && !"https".equals(page.getScheme())) return;
            if (Desktop.getDesktop().isSupported(Desktop.Action.BROWSE)) {
                Desktop.getDesktop().browse(page);
            } else {  // Java knows the browsers of few desktops
                new ProcessBuilder("xdg-open", page.toString()).start();
            }
        } catch (Exception noBrowser) {
            warn("browser", noBrowser.toString());
        }
    }

    public static void makeDirectory(String path) {
        File folder = new File(path);
        if (!folder.mkdirs() && !folder.isDirectory()) warn("folders", "can't make " + path);
    }

    /** False in a headless run, and on a desktop whose windows Java doesn't know. */
    private static boolean canAsk() {
        return !GraphicsEnvironment.isHeadless();
    }

    public static void makeAlertDialog(String title, String message) {
        warn("alert", title + ": " + message);
        if (!canAsk()) return;
        desktop.execute(() -> JOptionPane.showMessageDialog(
                null, message, title, JOptionPane.INFORMATION_MESSAGE));
    }

    /** The quit question. Where it can't be asked, it counts as yes. */
    public static void makeEndAlertDialog() {
        String question = "アプリを終了しますか？";
        say("alert", question);
        if (!canAsk()) {
            setDelete();
            return;
        }
        if (asksToQuit.getAndSet(true)) return;
        desktop.execute(() -> {
            int answer = JOptionPane.showConfirmDialog(
                    null, question, "確認", JOptionPane.YES_NO_OPTION);
            asksToQuit.set(false);
            if (answer == JOptionPane.YES_OPTION) setDelete();
        });
    }

    public static void setStatusNotification(int seconds, String message) {
        say("notification", "in " + seconds + " s: " + message);
    }

    public static void cancelStatusNotification() {
        say("notification", "all cancelled");
    }

    /** A desktop's screen stays on while the game draws. */
    public static void disableScreenLock() {}

    public static void enableScreenLock() {}

    // --- Posts and community

    public static boolean sendTwitterTextWeb(String text) {
        say("twitter", text);
        return true;
    }

    public static boolean isLineInstalled() {
        return true;
    }

    public static boolean sendLineText(String text) {
        say("line", text);
        return true;
    }

    public static void facebookSendDialog() {
        say("facebook", "share");
    }

    public static void facebookSendDialogWithDescription(String text) {
        say("facebook", text);
    }

    public static void openLobi() {
        say("community", "opened");
    }

    // --- Advertising and measurement

    public static void setStartUp(long ownId) {
        say("advertising", "player " + ownId);
    }

    public static void setConnect() {}

    public static void setBackGround() {}

    public static void setResume() {}

    public static void showBanner() {}

    public static void closeBanner() {}

    public static boolean getBannerFlg() {
        return false;
    }

    public static void showOffer() {
        say("advertising", "offer wall");
    }

    public static boolean getOfferFlg() {
        return true;
    }

    public static void reportLTV1() {
        say("measurement", "tutorial completed");
    }

    public static void reportFacebookEventFirstAppLaunch() {
        say("measurement", "first launch");
    }

    public static void reportFacebookEventTutorial() {
        say("measurement", "tutorial finished");
    }
}
