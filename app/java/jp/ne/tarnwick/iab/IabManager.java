package jp.ne.tarnwick.iab;

import static java.time.format.DateTimeFormatter.RFC_1123_DATE_TIME;

import java.net.URI;
import java.net.http.HttpClient;
import java.net.http.HttpRequest;
import java.net.http.HttpRequest.BodyPublishers;
import java.net.http.HttpResponse;
import java.net.http.HttpResponse.BodyHandlers;
import java.time.Duration;
import java.time.Instant;
import java.time.ZoneOffset;
import java.util.concurrent.CompletableFuture;
import jp.ne.tarnwick.googleplay_velnor.Velnor;

/**
 * A store that sells everything after a moment. A purchase counts once the game server's settlement
 * script has taken it.
 */
public final class IabManager {
    /** The moment is counted in questions, one a frame, so that a replayed run goes the same way. */
    private static final int QUESTIONS_UNTIL_SOLD = 30;

    private static final Duration PATIENCE = Duration.ofSeconds(20);

    private static int questions;
    private static CompletableFuture<Integer> sale = CompletableFuture.completedFuture(0);

    private IabManager() {}

    /** "os type|file of the user agent|address|settlement|create payload|delete payload". */
    private static native String nativeGetParamsWithString();

    private static native long nativeGetOwnId();

    public static void buy(int product) {
        questions = 0;
        Instant now = Instant.ofEpochSecond(Velnor.now());
        // Java's first HTTP request takes some 400 ms to set up: not within the game's frame.
        sale = CompletableFuture.supplyAsync(() -> settlement(product, now))
                .thenCompose(request -> HttpClient.newBuilder().connectTimeout(PATIENCE).build()
                        .sendAsync(request, BodyHandlers.ofString()))
                .thenApply(reply -> isAccepted(reply) ? product : 0)
                .exceptionally(silence -> {
                    Velnor.warn("store", silence.toString());
                    return 0;
                });
    }

    /** The game asks once a frame. With `waits` the answer doesn't depend on the server's speed. */
    public static boolean hasEnded(boolean waits) {
        if (++questions < QUESTIONS_UNTIL_SOLD) return false;
        if (waits) sale.join();
        return sale.isDone();
    }

    /** The product of the latest sale; 0 when it failed or still runs. */
    public static int boughtProduct() {
        return sale.getNow(0);
    }

    private static HttpRequest settlement(int product, Instant now) {
        String[] params = nativeGetParamsWithString().split("\\|");
        long ownId = nativeGetOwnId();
        String fields = "own_id=" + ownId + "&os_type=" + params[0] + "&product=" + product;
        return HttpRequest.newBuilder(URI.create(params[2] + params[3]))
                .timeout(PATIENCE)
                .header("Date", RFC_1123_DATE_TIME.format(now.atZone(ZoneOffset.UTC)))
                .header("User-Agent", Velnor.createUserAgent(ownId))
                .header("Content-Type", "application/x-www-form-urlencoded; charset=utf-8")
                .POST(BodyPublishers.ofString(fields))
                .build();
    }

    private static boolean isAccepted(HttpResponse<String> reply) {
        String code = reply.body().split(",")[0].strip();
        boolean accepted = reply.statusCode() == 200 && (code.equals("1") || code.equals("OK"));
        if (!accepted) Velnor.warn("store", "refused: " + reply.statusCode() + " " + code);
        return accepted;
    }
}
