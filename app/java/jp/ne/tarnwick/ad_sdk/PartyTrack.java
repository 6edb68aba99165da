package jp.ne.tarnwick.ad_sdk;

import jp.ne.tarnwick.googleplay_velnor.Velnor;

/** Measures what advertising brings: here, a line on the console. */
public final class PartyTrack {
    private PartyTrack() {}

    public static void eventTutorial() {
        Velnor.say("measurement", "tutorial");
    }

    public static void paymentMeasure(String item, float price) {
        Velnor.say("measurement", "bought " + item + " for " + price);
    }
}
