package jp.ne.tarnwick.velnor;

/** The test entry of the application's second package. */
public final class Velnor {
    private Velnor() {}

    public static native void nativeTest(String text);
}
