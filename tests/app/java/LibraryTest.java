import java.lang.reflect.Field;
import java.util.Arrays;
import java.util.Locale;
import jp.ne.tarnwick.googleplay_velnor.Velnor;

/** Loads the game as the application does, and lets both sides call each other. */
public final class LibraryTest {
    private static final String TEXT = "魔王石😀\0終";

    /** Asks the game to call echo() with these values. */
    private static native String askThroughGame(String text, long number);

    /** Makes the game call every method of the application that it uses. */
    private static native void askEverything();

    public static String echo(String text, boolean yes, int small, long large, float part) {
        return text + "|" + yes + "|" + small + "|" + large + "|" + part;
    }

    public static void fail() {
        throw new IllegalStateException("on purpose");
    }

    public static void main(String[] libraries) throws ReflectiveOperationException {
        Arrays.asList(libraries).forEach(System::load);
        jp.ne.tarnwick.velnor.Velnor.nativeTest("魔王石😀");
        expect("localhost", Velnor.nativeGetServerDomain());
        Locale.setDefault(Locale.forLanguageTag("tr"));  // whose capital i has a dot
        expect("0GRNHIA", Velnor.createSecretOwnID(2));
        expect(TEXT + "|true|-5|4294967295|0.5 missing", askThroughGame(TEXT, 4294967295L));
        for (String option : new String[] {"headless", "verbose"}) {
            Field field = Velnor.class.getDeclaredField(option);
            field.setAccessible(true);
            field.setBoolean(null, true);
        }
        askEverything();
        System.out.println("All calls returned.");
    }

    private static void expect(String wanted, String got) {
        if (!wanted.equals(got)) throw new AssertionError("wanted " + wanted + ", got " + got);
    }
}
