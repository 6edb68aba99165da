package jp.ne.tarnwick.ad_sdk;

/** Measures what advertising brings: here, a line on the console. */
public final class PartyTrack {
    private PartyTrack() {}

    public static void eventTutorial() {
        System.out.println("[measurement] tutorial");
    }

    public static void paymentMeasure(String item, float price) {
        System.out.println("[measurement] bought " + item + " for " + price);
    }
}
